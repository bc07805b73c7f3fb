import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { StorageEntry } from '../../link/store/StorageEntry';
import { MainDlg } from '../../park/home/MainDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { GuideMgr } from '../guides/GuideMgr';
import { isHomeAlone } from '../wayHome';
import { ParkTargetMgr } from './ParkTargetMgr';

/** Seconds after the first start: by then everybody knows the red dot, or doesn't care. */
const longestLead = 30 * 60;
/**
 * So many seconds a reward waits for a player who is at home, before a hand points there and before it does so again. Who digs on
 * is never there for long.
 */
const patience = [2, 20, 40];
/** Seconds that it takes to notice the hand. */
const glance = 2;

/**
 * Points newcomers at rewards of the park's targets. They dig on past a red dot, and then nothing new opens for them. Whoever
 * passes by the hand, too, is left in peace until the next level.
 */
export class GoalHand {
  private readonly _timer = TimerServer.me.timer(1, -1, this, this._look);
  private _waited = 0;
  /** How often it has pointed since the last level. */
  private _times = 0;
  private _level = 0;
  private _wasAway = false;

  private constructor() {
    GuideMgr.me.on(GuideMgr.Event.GuideStart, this, () => DlgMgr.getDlg(MainDlg)?.hideMissionGuidHand());
  }

  static start(): void {
    if (isNewPark()) new GoalHand();
  }

  private _look(): void {
    if (!isNewPark()) {
      TimerServer.me.destroy(this._timer);
      return;
    }
    const { parkLevel, hasReward } = ParkTargetMgr.me;
    if (parkLevel !== this._level) {
      this._level = parkLevel;
      this._times = 0;
      this._waited = 0;
    }
    if (!hasReward) return;
    const main = DlgMgr.getDlg(MainDlg);
    // What he does elsewhere is his own: only the time at home counts.
    if (GuideMgr.me.isGuiding || !isHomeAlone() || main?.bottomComp.isTellingRevival) {
      this._wasAway = true;
      return;
    }
    // Whoever left as it came can't have seen it, and finds it there again.
    let isDue = this._wasAway && this._times > 0 && this._waited < glance;
    this._wasAway = false;
    this._waited += 1;
    if (this._waited >= (patience[this._times] ?? Infinity)) {
      this._waited = 0;
      this._times += 1;
      isDue = true;
    }
    if (isDue) main?.showMissionGuidHand();
  }
}

function isNewPark(): boolean {
  const begin = StorageEntry.remote.getValue(GameDataKey.UserRegTime, 0);
  const age = Date.now() / 1000 - begin;
  return !begin || (age >= 0 && age < longestLead);
}
