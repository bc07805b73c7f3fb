import { type EaseFunction, ease } from '../engine/time/ease';
import { Tween } from '../engine/time/Tween';
import { Stack } from '../foundation/ferrun/Stack';
import { Handler } from '../foundation/Handler';
import { isNull } from '../foundation/values';

/** What can be docked. */
export interface DockTarget {
  x: number;
  y: number;
  readonly width: number;
  readonly height: number;
  alpha: number;
  scaleX: number;
  scaleY: number;
}

/** Values of a target: as they are, relative to its present ones (r…), or as shares of its size or scale (s…). */
export interface DockProps {
  x?: number;
  rx?: number;
  sx?: number;
  y?: number;
  ry?: number;
  sy?: number;
  a?: number;
  ra?: number;
  scaleX?: number;
  rscaleX?: number;
  sscaleX?: number;
  scaleY?: number;
  rscaleY?: number;
  sscaleY?: number;
}

/** A way to come and go. Durations are seconds. */
export interface DockPreset {
  /** Where it comes from. */
  out?: DockProps;
  /** Where it goes. */
  back?: DockProps;
  out_dur?: number;
  back_dur?: number;
  /** For so long it stays where it comes from. */
  out_delay?: number;
  out_ease?: EaseFunction;
  back_ease?: EaseFunction;
  pivotX?: number;
  pivotY?: number;
}

type Values = Record<string, number>;
type Complete = (docker: UIDocker, reversing: boolean, userdata: unknown) => void;

const usualDuration = 0.4;
const backIn =
  (overshoot: number): EaseFunction =>
  (t, b, c, d) =>
    ease.backIn(t, b, c, d, overshoot);
const backOut =
  (overshoot: number): EaseFunction =>
  (t, b, c, d) =>
    ease.backOut(t, b, c, d, overshoot);
const slide = { out_dur: 0.4, back_dur: 0.4, out_ease: backOut(1.7), back_ease: backIn(0.6) };

/**
 * Lets an object come ("dock out") and go ("dock back"), and tells when it has arrived. Followers do what it does.
 */
export class UIDocker {
  static readonly Dock = {
    Left: { out: { rx: -120 }, back: { x: -4, sx: -1 }, ...slide },
    Right: { out: { rx: 100 }, back: { rx: 4, sx: 1 }, out_ease: backOut(1.1), back_ease: backIn(0.8) },
    Top: { out: { ry: -120 }, back: { ry: -4, sy: -1 }, ...slide },
    Bottom: { out: { ry: 120 }, back: { ry: 4, sy: 1 }, ...slide },
    Fade: { out: { a: 0 }, back: { a: 0 } },
    Bubble: {
      out: { sscaleX: 0.7, sscaleY: 0.7, a: 0 },
      back: { scaleX: 0, scaleY: 0, a: 0 },
      out_dur: 0.4,
      back_dur: 0.4,
      out_ease: (t, b, c, d) => ease.elasticOut(t, b, c, d, 0.8, 300),
      back_ease: backIn(1.03),
      pivotX: 0.5,
      pivotY: 0.5,
    },
  } satisfies Record<string, DockPreset>;

  private static readonly _pool = new Stack<UIDocker>();

  private _target: DockTarget | null = null;
  private _complete: Complete | null = null;
  private _thisObj: unknown = null;
  private _preset: DockPreset = {};
  private _outProps: Values | null = null;
  private _backProps: Values | null = null;
  /** Where it goes or has gone; nothing before the first time. */
  private _reversing: boolean | null = null;
  private _tween: Tween | null = null;
  private _userdata: unknown = null;
  private _takens: UIDocker[] = [];

  /** A docker for the target, which now stands where the preset lets it come from. */
  static create(target: DockTarget, dockPars: DockPreset, complete?: Complete | null, thisObj?: unknown): UIDocker {
    const docker = UIDocker._pool.pop() ?? new UIDocker();
    docker._reset(target, dockPars, complete ?? null, thisObj);
    return docker;
  }

  /** Gives a docker back, with its followers. Answers null, so that its owner clears the field in the same statement. */
  static destroy(docker: UIDocker | null | undefined): null {
    if (docker) {
      docker._release();
      UIDocker._pool.push(docker);
    }
    return null;
  }

  /** Lets another docker do what this one does. */
  take(docker: UIDocker | null | undefined): this {
    if (docker) this._takens.push(docker);
    return this;
  }

  dockOut(userdata?: unknown): void {
    this.dock(true, userdata);
  }

  dockBack(userdata?: unknown): void {
    this.dock(false, userdata);
  }

  /** Turns round wherever it is. The last `userdata` comes back on arrival, also when it was on its way already. */
  dock(dockOut: boolean, userdata?: unknown): void {
    this._userdata = userdata;
    for (const follower of this._takens) follower.dock(dockOut);
    if (this._reversing === !dockOut) return;
    this._tween?.clear();
    this._tween = null;
    this._reversing = !dockOut;
    const values = dockOut ? this._outProps : this._backProps;
    if (values) this._move(values, dockOut);
    else this._arrive();
  }

  private _reset(target: DockTarget, preset: DockPreset, complete: Complete | null, thisObj: unknown): void {
    this._target = target;
    this._preset = preset;
    this._complete = complete;
    this._thisObj = thisObj;
    const from = resolve(preset.out, target);
    this._backProps = resolve(preset.back, target);
    this._outProps = present(target, { ...from, ...this._backProps });
    if (from) Object.assign(target, from);
  }

  private _release(): void {
    for (const follower of this._takens) UIDocker.destroy(follower);
    this._takens = [];
    this._tween?.clear();
    this._tween = null;
    this._target = null;
    this._complete = null;
    this._thisObj = null;
    this._preset = {};
    this._reversing = null;
    this._userdata = null;
  }

  private _move(values: Values, dockOut: boolean): void {
    const { out_dur, back_dur, out_delay = 0, out_ease = ease.quadOut, back_ease = ease.quadIn } = this._preset;
    const seconds = (dockOut ? out_dur : back_dur) || usualDuration;
    const done = Handler.create(this, this._arrive);
    const pace = dockOut ? { ease: out_ease, delay: out_delay * 1000 } : { ease: back_ease };
    this._tween = Tween.to(this._target!, values, seconds * 1000, { ...pace, done });
  }

  private _arrive(): void {
    this._tween = null;
    this._complete?.call(this._thisObj, this, this._reversing!, this._userdata);
  }
}

/** The values that a preset means for the target as it stands; null when it names none. */
function resolve(props: DockProps | undefined, target: DockTarget): Values | null {
  if (!props) return null;
  const { x, y, width, height, alpha, scaleX, scaleY } = target;
  const values: Values = {};
  add(values, 'x', props.x, props.rx, x, props.sx, width);
  add(values, 'y', props.y, props.ry, y, props.sy, height);
  add(values, 'alpha', props.a, props.ra, alpha);
  add(values, 'scaleX', props.scaleX, props.rscaleX, scaleX, props.sscaleX, scaleX);
  add(values, 'scaleY', props.scaleY, props.rscaleY, scaleY, props.sscaleY, scaleY);
  return Object.keys(values).length ? values : null;
}

function add(
  values: Values,
  name: string,
  absolute: number | undefined,
  relative: number | undefined,
  now: number,
  share?: number,
  whole = 0,
): void {
  if (isNull(absolute) && isNull(relative) && isNull(share)) return;
  values[name] = (absolute ?? 0) + (isNull(relative) ? 0 : now + relative) + (share ?? 0) * whole;
}

function present(target: DockTarget, names: Values): Values | null {
  const entries = Object.keys(names).map((name) => [name, target[name as keyof DockTarget]]);
  return entries.length ? Object.fromEntries(entries) : null;
}
