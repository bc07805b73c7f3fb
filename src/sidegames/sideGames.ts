import type { ConfigSections, DailyPlayCfg } from '../../world/tables/types';
import { BattleMgr } from '../battle/BattleMgr';
import { ChapterChooseDlg } from '../battle/chapters/ChapterChooseDlg';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { TimeUtil } from '../foundation/TimeUtil';
import { DlgMgr } from '../ui/DlgMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { KnockEggDlg } from './eggs/KnockEggDlg';
import { KnockEggMgr } from './eggs/KnockEggMgr';
import { ExploreDlg } from './expeditions/ExploreDlg';
import { FishingChooseDlg } from './fishing/FishingChooseDlg';
import { FishingMgr } from './fishing/FishingMgr';
import { HopscotchDlg } from './hopscotch/HopscotchDlg';
import { HopscotchMgr } from './hopscotch/HopscotchMgr';

/** What the hub has to know of a side game. */
export interface SideGame {
  /** The function that opens it. */
  func: string;
  /** How often it was played: today, or ever where a single time is enough to know it. */
  played(): number;
  /** What is left to play. */
  rest(): number | string;
  open(): void;
  dot: NotifyNodeID;
  guide: keyof ConfigSections['GuideUIID'];
}

export const sideGames: Record<keyof DailyPlayCfg['funcType'], SideGame> = {
  fishing: {
    func: 'fish',
    played: () => FishingMgr.me.fishingCount,
    rest: () => ItemBag.me.getItemNum(ItemBag.FishingTicket),
    open: () => DlgMgr.fetchDlg(FishingChooseDlg),
    dot: NotifyNodeID.fishBtn,
    guide: 'fish',
  },
  explore: {
    func: 'explore',
    played: () => RpcServer.exploreData.exploreCount,
    rest: () => RpcServer.exploreData.restTeamNum,
    open: () => DlgMgr.fetchDlg(ExploreDlg),
    dot: NotifyNodeID.exploreBtn,
    guide: 'exploreBtn',
  },
  knockEgg: {
    func: 'knockEgg',
    played: () => KnockEggMgr.me.knockCount,
    rest: () => KnockEggMgr.me.restKnockTimeToday,
    open: () => DlgMgr.fetchDlg(KnockEggDlg),
    dot: NotifyNodeID.knockEgg,
    guide: 'egg',
  },
  battle: {
    func: 'battle',
    played: () => BattleMgr.me.dayChallengeTimes,
    rest: () => TimeUtil.formatTime(TimeUtil.restOfDay, null, false),
    open: () => DlgMgr.fetchDlg(ChapterChooseDlg),
    dot: NotifyNodeID.battle,
    guide: 'battle',
  },
  hopscotch: {
    func: 'hopscotch',
    played: () => HopscotchMgr.me.diceTimesToday,
    rest: () => HopscotchMgr.me.diceNum,
    open: () => DlgMgr.fetchDlg(HopscotchDlg),
    dot: NotifyNodeID.hopscotch,
    guide: 'hopscotchBtn',
  },
};
