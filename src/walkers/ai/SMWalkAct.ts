import { _Math } from '../../foundation/_Math';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { SMAct } from './SMAct';

const standard = { speed: 150, anim: 'walk' };
/** The speed at which the figure's own steps fit. */
const stepSpeed = 120;
/** How steep the way may be: a part of the speed. */
const steepness = 0.3;
/** Chances to turn round, on each axis: when the walk begins, and when it takes a new direction on its way. */
const turning = { start: 0.5, way: 0.1 };
/** New directions a second. */
const restless = 0.2;
/** After so many turns in one walk there is no room for it: who went on would only pace up and down. */
const mostTurns = 2;

/** Wanders inside the proxy's zone, and turns round at its edges. */
export class SMWalkAct extends SMAct {
  private _speedX = 0;
  private _speedY = 0;
  private _turns = 0;
  private _timer: number | null = null;

  protected override onReset(): void {
    this._speedX = this._speedY = this._turns = 0;
  }

  protected override onExe(): void {
    this._steer(this.rangePar('speed', standard.speed), turning.start);
    this._timer = TimerServer.me.frame(-1, this, this._move);
    this.proxy.ai_playAction('actor', this, this.cfg, null, this._handleDone, this);
  }

  protected override onComplete(byCancel: boolean): void {
    if (byCancel) this.proxy.ai_cancelAction();
    this._timer = TimerServer.me.destroy(this._timer);
  }

  override singlePar<Value>(name: string, def?: Value): Value {
    if (name !== 'playRate') return super.singlePar(name, def);
    return (Math.hypot(this._speedX, this._speedY) / stepSpeed) as Value;
  }

  override arrayPar(name: string, def?: string): string {
    return super.arrayPar(name, name === 'anim' ? standard.anim : def);
  }

  override rangePar(name: string, def?: number, isInt?: boolean): number {
    return name === 'loop' ? -1 : super.rangePar(name, def, isInt);
  }

  private _handleDone(): void {
    this.complete(true);
  }

  private _move(): void {
    const { proxy } = this;
    const { left, right, top, bottom } = proxy.ai_zone;
    const x = proxy.ai_x + this._speedX * TimeUtil.elapsed;
    const y = proxy.ai_y + this._speedY * TimeUtil.elapsed;
    const turnX = inwards(x, left, right);
    const turnY = inwards(y, top, bottom);
    proxy.ai_setPos(_Math.clamp(left, right, x), _Math.clamp(top, bottom, y));
    if (turnX || turnY || _Math.expect(TimeUtil.elapsed * restless)) {
      this._steer(Math.abs(this._speedX), turning.way, turnX, turnY);
      if (this._turns === mostTurns) this.cancel(true, true);
    }
  }

  /** Each axis goes on as before or turns round by that chance, unless it is told where to go. */
  private _steer(speed: number, chance: number, turnX = 0, turnY = 0): void {
    const directionX = turnX || directionOf(this._speedX, chance);
    const directionY = turnY || directionOf(this._speedY, chance);
    if (directionX * this._speedX < 0) this._turns += 1;
    this._speedX = directionX * speed;
    this._speedY = directionY * speed * _Math.random_range(0, steepness);
    this.proxy.ai_turn = directionX;
  }
}

/** The way back into the range from its edge or beyond; 0 inside. */
function inwards(at: number, from: number, to: number): number {
  if (at <= from) return 1;
  return at >= to ? -1 : 0;
}

function directionOf(speed: number, chance: number): number {
  const direction = speed < 0 ? -1 : 1;
  return _Math.expect(chance) ? -direction : direction;
}
