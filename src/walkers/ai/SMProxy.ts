import type { AiState } from '../../../world/tables/types';
import type { Rect } from '../../foundation/Rect';
import type { SMAct } from './SMAct';
import type { SMAI } from './SMAI';
import type { SMState } from './SMState';

/** Reads what a designer gave as a value, as weighted names or as a range. */
export interface AIActPar {
  singlePar<Value>(name: string, def?: Value): Value;
  arrayPar(name: string, def?: string): string;
  rangePar(name: string, def?: number, isInt?: boolean): number;
}

export type ActionCallback = (actName: string) => void;

/** Whoever is moved by a machine. */
export interface SMProxy {
  ai_x: number;
  ai_y: number;
  /** 1 looks to the right, -1 to the left. */
  ai_turn: number;
  /** Where it may walk, in the space of its position. */
  readonly ai_zone: Rect;
  ai_setPos(x: number, y: number): void;
  /** Calls back once when the action is done; at once, if it knows none of that name. */
  ai_playAction(
    actName: string,
    pars: AIActPar,
    cfg: AiState,
    extra?: unknown,
    callback?: ActionCallback | null,
    thisObj?: unknown,
  ): void;
  /** Ends the action without a word. */
  ai_cancelAction(): void;
}

/** Has a say in one machine. What it leaves open goes its usual way. */
export interface SMCustom {
  selectState?(previous: string | null, suggested: string, ai: SMAI): string | null | undefined;
  createAct?(actName: string, cfg: AiState, state: SMState, args?: unknown[]): SMAct | null | undefined;
}
