import { BattleMgr } from '../battle/BattleMgr';
import { TalentMgr } from '../battle/talents/TalentMgr';
import { RpcServer } from '../data/records/RpcServer';
import { TableServer } from '../data/tables/TableServer';
import { GMCmd } from '../devtools/GMCmd';
import { IdleVornGM } from '../devtools/IdleVornGM';
import { LedgeChooseMgr } from '../dig/LedgeChooseMgr';
import { VornChooseMgr } from '../dig/VornChooseMgr';
import { VornPuzzleMgr } from '../dig/VornPuzzleMgr';
import { StorageEntry } from '../link/store/StorageEntry';
import { VornNestMgr } from '../park/dialogs/VornNestMgr';
import { VornPark } from '../park/VornPark';
import { SevenDayLoginMgr } from '../progression/calendar/SevenDayLoginMgr';
import { FuncMgr } from '../progression/functions/FuncMgr';
import { RandomRwdMgr } from '../progression/gifts/RandomRwdMgr';
import { MailMgr } from '../progression/mail/MailMgr';
import { DailyMissionMgr } from '../progression/missions/DailyMissionMgr';
import { GoalHand } from '../progression/targets/GoalHand';
import { ParkTargetMgr } from '../progression/targets/ParkTargetMgr';
import { InterstitialMgr } from '../shop/ads/InterstitialMgr';
import { RedPacketMgr } from '../shop/redPackets/RedPacketMgr';
import { ExploreMgr } from '../sidegames/expeditions/ExploreMgr';
import { InviteFriendsMgr } from '../social/friends/InviteFriendsMgr';
import { DlgLayer } from '../ui/DlgLayer';
import { DlgMgr } from '../ui/DlgMgr';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';
import { RandomEventMgr } from '../visitors/events/RandomEventMgr';
import { NotifyInit } from './NotifyInit';

interface Manager {
  name: string;
  start(): void;
}

/** What stands before the first screen opens, in the order in which one needs the other. */
export const managers: readonly Manager[] = [
  { name: 'GMCmd', start: () => GMCmd.setImpl(IdleVornGM.handleGM) },
  { name: 'TableServer', start: () => new TableServer() },
  { name: 'UIWrapperUtil', start: () => UIWrapperUtil.init() },
  { name: 'RpcServer', start: () => new RpcServer().syncData(StorageEntry.remote.roleData, false) },
  { name: 'VornPark', start: () => new VornPark(DlgMgr.getLayerRoot(DlgLayer.Scene)) },
  { name: 'InterstitialMgr', start: () => new InterstitialMgr() },
  { name: 'FuncMgr', start: () => new FuncMgr() },
  { name: 'ParkTargetMgr', start: () => ParkTargetMgr.me },
  { name: 'GoalHand', start: () => GoalHand.start() },
  { name: 'DailyMissionMgr', start: () => DailyMissionMgr.me },
  { name: 'MailMgr', start: () => MailMgr.me.requestMailData() },
  { name: 'VornChooseMgr', start: () => VornChooseMgr.me.setVornLightenData() },
  { name: 'RedPacketMgr, the packets that wait', start: () => RedPacketMgr.me.refreshGetRedPacketIds() },
  { name: 'VornPuzzleMgr', start: () => VornPuzzleMgr.me },
  { name: 'LedgeChooseMgr', start: () => LedgeChooseMgr.me },
  { name: 'SevenDayLoginMgr', start: () => SevenDayLoginMgr.me.init() },
  { name: 'RandomEventMgr', start: () => RandomEventMgr.me.start() },
  { name: 'VornNestMgr', start: () => new VornNestMgr() },
  { name: 'InviteFriendsMgr', start: () => InviteFriendsMgr.me },
  { name: 'ExploreMgr', start: () => ExploreMgr.me },
  { name: 'RedPacketMgr', start: () => RedPacketMgr.me.init() },
  { name: 'RandomRwdMgr', start: () => RandomRwdMgr.me.init() },
  { name: 'TalentMgr', start: () => TalentMgr.me },
  { name: 'BattleMgr', start: () => BattleMgr.me },
  { name: 'NotifyInit', start: () => NotifyInit.initNodes() },
];
