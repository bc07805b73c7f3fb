import type { ListPar, RangePar, Seconds, Url } from './common';

/** Figure of a vorn, a visitor, the guide or the seller. */
export interface AnimRow {
  id: number | string;
  res: Url;
  scale?: number;
  /** Factor per action. */
  playRate?: Record<string, number>;
  click?: { x: number; y: number; w: number; h: number };
}

/** "walk" and "actor" move the figure, "slot_skin" changes one of its pictures; any other act ends at once. */
export interface AiState {
  act?: 'walk' | 'actor' | 'slot_skin' | string;
  next?: ListPar<string>;
  fail?: ListPar<string>;
  anim?: ListPar<string>;
  /** Number of plays; -1 is endless. */
  loop?: RangePar;
  dur?: RangePar;
  playRate?: number;
  speed?: RangePar;
  slot?: string;
  skin?: ListPar<string>;
}
/** States by name; "_start" names the first. */
export type AiMachine = { _start?: string } & { [state: string]: AiState | string | undefined };
export interface AICfg {
  /** Vorns in habitats; SM1 serves species 100 alone. */
  HabitatVorn: { SM0: AiMachine; SM1: AiMachine };
  /** Vorns shown in previews. */
  ParticularVorn: { SM0: AiMachine; SM1: AiMachine };
}

export interface SpVornCfg {
  spVorn: {
    /** First row of the holy species. */
    id: number;
    fishLv: number;
    /** Park level; above 100 it is announced for later. */
    unlock: number;
    head: Url;
    headBg: Url;
  }[];
  /** Species without a skeleton. */
  noBoneVornType: number[];
}

export interface VornPuzzleCfg {
  /** Revival at one touch: speed of a flying fossil, and the pause between two. */
  autoPuzzle: { flySpe: number; flyInterval: Seconds };
}
