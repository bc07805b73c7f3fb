import { canDraw } from '../engine/pixi';
import { spareTime } from '../engine/time/spareTime';
import { frameClock } from '../foundation/FrameClock';
import type { ComponentPlan } from '../kit/build';
import { UIPackage } from '../kit/UIPackage';
import { mainPackage } from '../ui/UIWrapperUtil';

/** Copies to have at hand: of each screen, and of the cells that it opens with. What is likely to be opened comes first. */
const wanted: Record<string, number> = {
  ...{ MissionDlg: 1, MissionRow: 16, DailyPrize: 2 },
  ...{ HabitatDlg: 1, MergeMessageDlg: 1 },
  ...{ LedgeChooseDlg: 1, ledge0: 1, Ledge1: 1, Ledge2: 1, Ledge3: 1, Ledge4: 1, Ledge5: 1, clouds: 1 },
  ...{ VornChooseDlg: 1, BookRow: 2, BookPicture: 12, RevivalCell: 14 },
  ...{ DailyPlayDlg: 1, DailyPlayCell: 5, MoreListDlg: 1, red_point: 6, ParkNavigateDlg: 1 },
  ...{ ChapterChooseDlg: 1, ChapterCard: 3, KnockEggDlg: 1, FishingChooseDlg: 1 },
  ...{ ExploreDlg: 1, ExpeditionCell: 5, ExpeditionMember: 2 },
  ...{ ShopDlg: 1, ShopCell: 11, SevenDayLoginDlg: 1, CollectionDlg: 1, CollectionCard: 6 },
  ...{ TalentDlg: 1, TalentGrid: 24, talentLine_1: 6, talentLine_2: 6, MailDlg: 1, MailRow: 3, SettingDlg: 1 },
};

/** Milliseconds for which the home screen has the game to itself. */
const beginning = 1000;
/** Milliseconds until somebody looks again whether copies are missing. */
const interval = 1000;

/** Builds what the player may open next, one small part after the other in frames that have the time. */
export function readyScreens(): void {
  if (canDraw()) frameClock.later(beginning, readyNext);
}

function readyNext(): void {
  const plans = Object.keys(wanted).map((name) => UIPackage.getPlan(mainPackage, name)!);
  const missing = plans.find(({ def, readyCopies }) => readyCopies < wanted[def.name]);
  if (!missing) {
    frameClock.later(interval, readyNext);
    return;
  }
  const copies = Array(wanted[missing.def.name] - missing.readyCopies).fill(missing.parts);
  build(copies.flat());
}

function build(parts: ComponentPlan[]): void {
  spareTime.use((end) => {
    while (parts.length && performance.now() < end) parts.shift()!.buildAhead();
    if (parts.length) build(parts);
    else readyNext();
  });
}
