import type { GuideKey } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';

/** A step of a guide at which the next start takes it up again. */
export interface SavedStep {
  name: string;
  step: number;
}

/** Where the last step that the player has passed in each guide is noted. */
const markKeys: Record<GuideKey, string> = {
  Dig: GameDataKey.Guide_t_1,
  Active: GameDataKey.Guide_t_2,
  Park: GameDataKey.Guide_t_3,
  Login: GameDataKey.Guide_t_4,
  KnockEgg: GameDataKey.Guide_t_5,
  Collect: GameDataKey.Guide_t_6,
  Explore: GameDataKey.Guide_t_7,
  UseBoom: GameDataKey.Guide_t_9,
  Merge: GameDataKey.Guide_t_10,
  Store: GameDataKey.Guide_t_11,
  GateHabitat: GameDataKey.Guide_t_12,
  Fish: GameDataKey.Guide_t_13,
  Battle: GameDataKey.Guide_t_14,
  Talent: GameDataKey.Guide_t_15,
  Hopscotch: GameDataKey.Guide_t_16,
};

/** What the player's data tells of guides: which are over, and which one was left in the middle. */
export class GuideBook {
  private readonly _doneGuide: string[] = StorageEntry.remote.getValue(GameDataKey.DoneGuide, []);
  /** Where a stop of the game would take the running guide up again. */
  private _step: SavedStep | null = null;

  /** What the last run has left; a step that can't be taken up any more is dropped, or no other guide could ever start. */
  takeLeftStep(): SavedStep | null {
    const saved = StorageEntry.remote.getValue<SavedStep | null>(GameDataKey.CurGuideStep, null);
    if (!saved) return null;
    if (!this.isDone(saved.name) && stepsOf(saved.name)?.[saved.step]) return (this._step = saved);
    this.forgetStep();
    return null;
  }

  get step(): SavedStep | null {
    return this._step;
  }

  isDone(name: string): boolean {
    return this._doneGuide.includes(name);
  }

  finish(...names: string[]): void {
    const added = names.filter((name) => !this.isDone(name));
    if (!added.length) return;
    this._doneGuide.push(...added);
    StorageEntry.remote.setValue(GameDataKey.DoneGuide, this._doneGuide);
  }

  saveStep(name: string, step: number): void {
    if (this.isDone(name)) return;
    this._step = { name, step };
    StorageEntry.remote.setValue(GameDataKey.CurGuideStep, this._step);
  }

  forgetStep(): void {
    this._step = null;
    StorageEntry.remote.setValue(GameDataKey.CurGuideStep, undefined);
  }

  /** Notes how far the player has come in that guide. */
  mark(name: string, reportId: number | undefined): void {
    const key = (Object.keys(markKeys) as GuideKey[]).find((one) => Cfg.GuideName[one] === name);
    if (key) StorageEntry.remote.setValue(markKeys[key], reportId);
  }
}

/** Where a step stands in its guide. */
export const placeOfStep = (guide: string, name: string) => stepsOf(guide)!.findIndex((step) => step.name === name);

export function stepsOf(name: string) {
  const steps = Cfg.GuideCfg[name];
  return Array.isArray(steps) ? steps : undefined;
}
