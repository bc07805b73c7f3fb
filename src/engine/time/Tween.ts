import type { Handler } from '../../foundation/Handler';
import type { EaseFunction } from './ease';

export interface TweenOptions {
  ease?: EaseFunction | null;
  /** Milliseconds to wait; the start values are read when the motion begins. */
  delay?: number;
  done?: Handler | null;
  /** Runs after every step. */
  step?: (() => void) | null;
}

/** Moves numeric properties of any object, setters included. A finished tween stays its owner's object. */
export declare class Tween {
  /** Moves the properties to the given values in `ms`. */
  static to(target: object, values: Record<string, number>, ms: number, options?: TweenOptions): Tween;
  /** Sets the values at once and moves back to the present ones. */
  static from(target: object, values: Record<string, number>, ms: number, options?: TweenOptions): Tween;
  /** Stops every tween of the target where it stands. */
  static clearAll(target: object): void;
  readonly target: object;
  readonly running: boolean;
  /** Stops where it stands; the end handler never runs. Harmless at any time. */
  clear(): void;
}
