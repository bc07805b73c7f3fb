import { BattleMgr } from '../battle/BattleMgr';
import { TalentMgr } from '../battle/talents/TalentMgr';
import { CollectionMgr } from '../dig/CollectionMgr';
import { LedgeChooseMgr } from '../dig/LedgeChooseMgr';
import { VornChooseMgr } from '../dig/VornChooseMgr';
import { Cfg } from '../foundation/Cfg';
import { Occlude } from '../foundation/Occlude';
import { GameDataKey } from '../foundation/storageKeys';
import { TimerServer } from '../foundation/TimerServer';
import { TimeUtil } from '../foundation/TimeUtil';
import { StorageEntry } from '../link/store/StorageEntry';
import { ParkNavigateMgr } from '../park/dialogs/ParkNavigateMgr';
import { redPacketSlot } from '../park/home/services';
import { SevenDayLoginMgr } from '../progression/calendar/SevenDayLoginMgr';
import { ActivityMgr } from '../progression/gifts/ActivityMgr';
import { MailMgr } from '../progression/mail/MailMgr';
import { DailyMissionMgr } from '../progression/missions/DailyMissionMgr';
import { ParkTargetMgr } from '../progression/targets/ParkTargetMgr';
import { KnockEggMgr } from '../sidegames/eggs/KnockEggMgr';
import { ExploreMgr } from '../sidegames/expeditions/ExploreMgr';
import { FishingMgr } from '../sidegames/fishing/FishingMgr';
import { HopscotchMgr } from '../sidegames/hopscotch/HopscotchMgr';
import { InviteFriendsMgr } from '../social/friends/InviteFriendsMgr';
import { MyMiniGameDlg } from '../social/MyMiniGameDlg';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID as Node } from '../ui/notify/NotifyNodeID';

interface Dot {
  id: number;
  /** Lights up with it. */
  under?: number;
  /** Whether something waits there; without it, the dot shows for those under it only. */
  check?: () => boolean;
  /** The marker's address, where it isn't the usual one. */
  url?: () => string;
}

/** Every red dot of the game; parents come first. */
const dots: Dot[] = [
  { id: Node.moreBtn },
  { id: Node.collection, under: Node.moreBtn, check: () => CollectionMgr.me.refreshReminder() },
  { id: Node.vornChoose, url: () => NotifyInit.getVornChooseUrl() },
  { id: Node.navigate, check: () => ParkNavigateMgr.me.refreshReminder() },
  { id: Node.vornChooseTag, under: Node.vornChoose },
  {
    id: Node.vornIllustrationTag,
    under: Node.vornChoose,
    check: () => VornChooseMgr.me.refreshIlluReminder(),
  },
  { id: Node.digEnter, check: () => LedgeChooseMgr.me.refreshReminder() },
  { id: Node.fossilGeted, under: Node.vornChooseTag, check: () => VornChooseMgr.me.refreshReminder() },
  { id: Node.sevenDay, under: Node.moreBtn, check: () => SevenDayLoginMgr.me.refreshReminder() },
  { id: Node.mission },
  { id: Node.dailyMission, under: Node.mission, check: () => DailyMissionMgr.me.refreshReminder() },
  { id: Node.parkMission, under: Node.mission, check: () => ParkTargetMgr.me.refreshReminder() },
  { id: Node.mail, under: Node.moreBtn, check: () => MailMgr.me.refreshReminder() },
  { id: Node.invite, under: Node.moreBtn, check: () => InviteFriendsMgr.me.refreshReminder() },
  { id: Node.serviceBtn, under: Node.moreBtn, check: hasNeverCalledService },
  { id: Node.dailyPlay },
  { id: Node.knockEgg, under: Node.dailyPlay, check: () => KnockEggMgr.me.refreshReminder() },
  { id: Node.exploreBtn, under: Node.dailyPlay },
  {
    id: Node.exploreLedgeTag,
    under: Node.exploreBtn,
    check: () => ExploreMgr.me.refreshReminder(),
  },
  { id: Node.explorerHireTag, under: Node.exploreBtn },
  {
    id: Node.explorerHireBtn,
    under: Node.explorerHireTag,
    check: () => ExploreMgr.me.refreshExploreHireRemainder(),
  },
  { id: Node.fishBtn, under: Node.dailyPlay, check: () => FishingMgr.me.refreshReminder() },
  { id: Node.talent, under: Node.moreBtn, check: () => TalentMgr.me.refreshReminder() },
  { id: Node.battle, under: Node.dailyPlay, check: () => BattleMgr.me.refreshReminder() },
  { id: Node.hopscotch, under: Node.dailyPlay, check: () => HopscotchMgr.me.refreshReminder() },
  { id: Node.myMiniGame, under: Node.moreBtn, check: () => MyMiniGameDlg.refreshReminder() },
  { id: Node.newYearActivity, check: () => ActivityMgr.me.refreshNewYearReminder() },
];

/** Tells the tree of red dots what each of them waits for. */
export class NotifyInit {
  static readonly redPoint = { default: 'ui://GameUI/red_point', redPacket: 'ui://GameUI/red_packet_point' };

  /** Once, when the managers stand and before the first screen opens. */
  static initNodes(): void {
    for (const { id, under, check, url = NotifyInit.getDefaultUrl } of dots) {
      NotifyMgr.me.regNode(id, url, under, null, check);
    }
    askAgainAtMidnight();
  }

  static getDefaultUrl(): string {
    return NotifyInit.redPoint.default;
  }

  /** Says when a red packet is among what waits there. */
  static getVornChooseUrl(): string {
    const { open, canGetRedPacketIds } = redPacketSlot.use;
    return open && canGetRedPacketIds.length ? NotifyInit.redPoint.redPacket : NotifyInit.redPoint.default;
  }
}

/** Much of what the dots tell of begins anew with the day. */
function askAgainAtMidnight(): void {
  TimerServer.me.delay(TimeUtil.restOfDay, null, () => {
    NotifyMgr.me.refreshAll();
    askAgainAtMidnight();
  });
}

function hasNeverCalledService(): boolean {
  return !StorageEntry.remote.getValue(GameDataKey.CallUsDlgOpened, false) && Occlude.notOccluded(Cfg.Occ.service);
}
