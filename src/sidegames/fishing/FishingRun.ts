import { book, type Receipt } from '../../data/booking';
import { choiceForm, flagForm, listForm, numberForm, recordForm, salvage, wholeForm } from '../../data/records/salvage';
import { rewardForm } from '../../data/rewardForm';
import type { RewardVO } from '../../data/rewards';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import type { FishingItemArgs } from './FishingMgr';
import { qualities } from './FishingPools';

/** What is left of it. */
interface Run {
  lv: number;
  hooks: number;
  /** More hooks are to be had once a run. */
  hasMoreHooks: boolean;
  floating: FishingItemArgs[];
  caught: RewardVO[];
}

const fishForm = recordForm(
  { id: wholeForm(), num: numberForm(0), pos: wholeForm(), quality: choiceForm(...qualities) },
  { isLimit: flagForm },
);
const runForm = recordForm({
  ...{ lv: wholeForm(1), hooks: wholeForm(0, 99), hasMoreHooks: flagForm },
  ...{ floating: listForm(fishForm), caught: listForm(rewardForm) },
});

/**
 * The run that is being played, saved with the ticket and with each catch: whoever leaves the game finds the rest of it when it
 * starts again. A hook is spent when it is known what hangs on it.
 */
export class FishingRun {
  private constructor(private readonly _run: Run) {}

  static begin(lv: number, hooks: number, floating: FishingItemArgs[]): FishingRun {
    const run = new FishingRun({ lv, hooks, floating, hasMoreHooks: false, caught: [] });
    run._save();
    return run;
  }

  /** The one that the player has left, if any. */
  static get unfinished(): FishingRun | null {
    const key = GameDataKey.FishingRun;
    const run = salvage<Run>(StorageEntry.remote.getValue(key), runForm, key);
    return run ? new FishingRun(run) : null;
  }

  get lv(): number {
    return this._run.lv;
  }

  get hooks(): number {
    return this._run.hooks;
  }

  get hasMoreHooks(): boolean {
    return this._run.hasMoreHooks;
  }

  get floating(): readonly FishingItemArgs[] {
    return this._run.floating;
  }

  get caught(): readonly RewardVO[] {
    return this._run.caught;
  }

  /** What comes from that marker bites; `mark` takes a rare find out of its deck. */
  catch(marker: number, gain: RewardVO, mark: () => void): Receipt {
    const run = this._run;
    const receipt = book({ gain: [gain], mark });
    run.floating = run.floating.filter(({ pos }) => pos !== marker);
    run.caught.push(...receipt.map(({ id, number, type, log }) => ({ id, number, type, log })));
    this.miss();
    return receipt;
  }

  miss(): void {
    this._run.hooks -= 1;
    this._save();
  }

  addHooks(num: number): void {
    this._run.hooks += num;
    this._run.hasMoreHooks = true;
    this._save();
  }

  end(): void {
    StorageEntry.remote.setValue(GameDataKey.FishingRun, null);
  }

  private _save(): void {
    StorageEntry.remote.setValue(GameDataKey.FishingRun, this._run);
  }
}
