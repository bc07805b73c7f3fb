import type { FlyConfig, FlyPick } from '../../../world/tables/types';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Vec2 } from '../../foundation/Vec2';
import { UiLoader } from '../../kit/UiLoader';

export type Place = { readonly x: number; readonly y: number };

/** Icons that nobody needs, of all pictures; the ones returned last stand last. */
const idle: FlyIcon[] = [];

/**
 * One icon on its way. It leaves to the side and is pulled evenly, so that it bends round and reaches its target just when
 * its time is over.
 */
export class FlyIcon {
  readonly loader = new UiLoader();
  /** This icon's share of what flies. */
  add = 0;

  private readonly _from = new Vec2();
  private readonly _to = new Vec2();
  private _speed = new Vec2();
  private _pull = new Vec2();
  private _seconds = 0;
  private _fromScale = 1;
  private _toScale = 1;
  private _endAlpha = 1;
  private _startTime = 0;
  private _landed = false;

  private constructor(url: string) {
    this.loader.fit = 'shrink';
    this.loader.align = 'center';
    this.loader.valign = 'middle';
    this.loader.setPivot(0.5, 0.5, true);
    this.loader.url = url;
  }

  static fetch(url: string, width: number, height: number): FlyIcon {
    const at = idle.findIndex(({ loader }) => loader.url === url);
    const icon = at < 0 ? new FlyIcon(url) : idle.splice(at, 1)[0];
    icon.loader.setSize(width, height);
    return icon;
  }

  static gabage(icon: FlyIcon): void {
    // The screen that it flew over may have taken it along.
    if (icon.loader.disposed) return;
    icon.loader.removeFromParent();
    idle.push(icon);
    const { iconPool } = Cfg.ItemFlyCfg.Fly;
    if (idle.length > 2 * iconPool) for (const { loader } of idle.splice(-iconPool)) loader.dispose();
  }

  get landed(): boolean {
    return this._landed;
  }

  launch(from: Place, to: Place, cfg: FlyConfig, startTime: number): void {
    const way = Vec2.sub(to, from);
    const distance = way.length;
    // Without a way to go it hops.
    const ahead = distance ? way : new Vec2(0, -1);
    const speed = pick('speed', cfg)!;
    this._speed = _Math.catesianRotate(ahead, pick('fov', cfg)!).normalise().scale(speed);
    const seconds = pick('dur', cfg) ?? distance / speed / pick('aspeed', cfg)!;
    this._pull = Vec2.sub(way, new Vec2(this._speed.x * seconds, this._speed.y * seconds)).scale(2 / seconds ** 2);
    this._from.cloneFrom(from);
    this._to.cloneFrom(to);
    this._seconds = seconds;
    this._fromScale = pick('fromScale', cfg)!;
    this._toScale = pick('toScale', cfg)!;
    this._endAlpha = cfg.endAlpha;
    this._startTime = startTime;
    this._landed = false;
    this.loader.rotation = 0;
    this.loader.visible = false;
  }

  /** Shows it where it is at that time. */
  move(now: number): void {
    const time = now - this._startTime;
    if (time < 0) return;
    this._landed = time >= this._seconds;
    this.loader.visible = !this._landed;
    if (this._landed) {
      this.loader.setXY(this._to.x, this._to.y);
      return;
    }
    const { _from: from, _speed: speed, _pull: pull } = this;
    const half = time ** 2 / 2;
    this.loader.setXY(from.x + speed.x * time + pull.x * half, from.y + speed.y * time + pull.y * half);
    const part = time / this._seconds;
    this.loader.alpha = _Math.lerp(1, this._endAlpha, part);
    const scale = this._scaleAt(part);
    this.loader.setScale(scale, scale);
  }

  /** Its own size in the middle of the way. */
  private _scaleAt(part: number): number {
    if (part < 0.5) return _Math.lerp(this._fromScale, 1, (2 * part) ** 2);
    return _Math.lerp(1, this._toScale, (2 * part - 1) ** 2);
  }
}

type Picked = 'fov' | 'speed' | 'dur' | 'aspeed' | 'delay' | 'fromScale' | 'toScale' | 'width' | 'height';

/** One value out of those that the flight allows; what it leaves open is as in the usual flight. */
export function pick(field: Picked, cfg: FlyConfig): number | undefined {
  const choice: FlyPick | undefined = cfg[field] ?? Cfg.ItemFlyCfg.Fly.default[field];
  if (!Array.isArray(choice)) return choice;
  return choice.length < 2 ? choice[0] : _Math.random_range(choice[0], choice[1]!);
}
