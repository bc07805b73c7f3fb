import type { Listener } from '../foundation/EventDispatcher';
import type { Handler } from '../foundation/Handler';

export interface PlayOptions {
  /** -1 plays without end. Default 1. */
  times?: number;
  /** Seconds before it begins. */
  delay?: number;
  /** Runs once after the last time; never when the transition is stopped. */
  done?: Handler | null;
}

/** An animation of a component, made in its package. Labels and ends are game logic: each fires exactly once, in order. */
export declare class Transition {
  readonly name: string;
  readonly playing: boolean;
  /** Seconds of one pass. */
  readonly duration: number;
  /** 2 is twice as fast, 0 holds everything in place; may change while playing. */
  timeScale: number;
  play(options?: PlayOptions): void;
  playReverse(options?: PlayOptions): void;
  /** Stops where it stands, or sets everything to the end. */
  stop(setToEnd?: boolean): void;
  /** Runs the listener once per pass when the label is reached; replaces the label's earlier one, null takes it off. */
  setHook(label: string, caller?: unknown, listener?: Listener | null, args?: unknown[]): void;
  /** Replaces the value of a labelled key for the play that is under way or comes next. */
  setValue(label: string, value: number): void;
  /** Seconds from the start at which a label or a labelled key stands; -1 without one. */
  labelTime(label: string): number;
}
