import { canDraw } from '../engine/pixi';
import { spareTime } from '../engine/time/spareTime';
import { frameClock } from '../foundation/FrameClock';
import type { ComponentPlan } from '../kit/build';
import { UIPackage } from '../kit/UIPackage';
import { ParkLevelDlg } from '../progression/targets/ParkLevelDlg';
import { mainPackage } from '../ui/UIWrapperUtil';

/** How many copies to have at hand of screens and of the cells that they open with, the likeliest first. */
export const wanted: Record<string, number>[] = [
  { VornScene: 4, shadowScene: 8, red_point: 6 },
  { MeadowPage: 1, DesertPage: 1, SnowPage: 1, GiftPage: 1, IcePage: 1 },
  { MissionDlg: 1, MissionRow: 9, DailyPrize: 2 },
  { HabitatDlg: 1, MergeMessageDlg: 1, StoreDlg: 1, GeneralRewardDlg: 1 },
  { LedgeChooseDlg: 1, ledge0: 1, Ledge1: 1, Ledge2: 1, Ledge3: 1, Ledge4: 1, Ledge5: 1, clouds: 1 },
  { VornChooseDlg: 1, BookRow: 2, BookPicture: 12, RevivalCell: 14 },
  { DailyPlayDlg: 1, DailyPlayCell: 5, MoreListDlg: 1, ParkNavigateDlg: 1, NavigatorArea: 3 },
  { DigFragmentDlg: 1, Chisel: 3, DigFragCell: 13, DigDent: 7, FossilSlot: 10, DigEndDlg: 1 },
  { ChapterChooseDlg: 1, ChapterCard: 3, BattleDlg: 1, BattleCup: 5, HurtEffect: 3, LevelEndDlg: 1, BattleReward: 2 },
  { KnockEggDlg: 1, FishingChooseDlg: 1, ExploreDlg: 1, ExpeditionCell: 5, ExpeditionMember: 2 },
  { ShopDlg: 1, ShopCell: 11, SevenDayLoginDlg: 1, CollectionDlg: 1, CollectionCard: 6 },
  { TalentDlg: 1, TalentGrid: 24, talentLine_1: 6, talentLine_2: 6, MailDlg: 1, MailRow: 3, SettingDlg: 1 },
];

/** Milliseconds for which the home screen has the game to itself. */
const beginning = 1000;
/** Milliseconds until somebody looks again whether copies are missing. */
const interval = 1000;

/** Builds what the player may open next, one small part after the other in frames that have the time. */
export function readyScreens(): void {
  if (!canDraw()) return;
  ParkLevelDlg.fetchPackage();
  frameClock.later(beginning, readyNext);
}

function readyNext(): void {
  for (const [name, count] of wanted.flatMap(Object.entries<number>)) {
    const plan = UIPackage.getPlan(mainPackage, name)!;
    if (plan.readyCopies < count) {
      build(plan.parts);
      return;
    }
  }
  frameClock.later(interval, readyNext);
}

function build(parts: ComponentPlan[]): void {
  spareTime.use((end) => {
    while (parts.length && performance.now() < end) parts.shift()!.buildAhead();
    if (parts.length) build(parts);
    else readyNext();
  });
}
