/** Seconds, unless a name says otherwise. */
export type Seconds = number;
/** A package address, a file, or a web address. */
export type Url = string;

/**
 * Keys that replace their neighbours when the configuration is loaded: first the host's, then the build state's.
 * Whole values are replaced. Below a section's top level only the nodes that `_shift_meta_` leads to have them.
 */
export interface Overlays<T> {
  _wx_?: Partial<T>;
  _qqpro_?: Partial<T>;
  _tt_?: Partial<T>;
  _native_?: Partial<T>;
  /** The browser. */
  _laya_?: Partial<T>;
  _test_?: Partial<T>;
  _review_?: Partial<T>;
  _release_?: Partial<T>;
  /** Paths, keys joined by ".", to nested nodes (or lists of nodes) that have overlays of their own. */
  _shift_meta_?: string[];
}
export type Overlaid<T> = T & Overlays<T>;

/** A value, equally likely values, or weighted ones. */
export type ListPar<T> = T | T[] | { value: T; prob: number }[];
/** A number, or the two ends between which each use draws its own. */
export type RangePar = number | [number, number] | { min: number; max: number };
export interface MinMax {
  min: number;
  max: number;
}
export interface XY {
  x: number;
  y: number;
}

/** An amount of one item; item 11 counts coin parts. */
export interface ItemCount {
  id: number;
  num: number;
}

export interface SoundRef {
  url?: string;
  /** 0 to 1. */
  vol?: number;
}

/** What a prize is: an item, a fossil or a vorn. */
export type PrizeType = 1 | 2 | 3;
