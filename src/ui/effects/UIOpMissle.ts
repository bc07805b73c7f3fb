import { TimeUtil } from '../../foundation/TimeUtil';
import { GObject } from '../../kit/GObject';
import { MissileTween } from './MissileTween';
import { type Target, UIOpTween } from './UIOpTween';

/** Degrees a second. */
const turnSpeed = 180;

/** Flies to a point. */
export class UIOpMissle extends UIOpTween<MissileTween<Target>> {
  protected override _play(target: Target): MissileTween<Target> | null {
    const { pars } = this;
    if (!pars) return null;
    const { x, y } = target;
    const flight = MissileTween.missle(
      target,
      pars.singlePar('fromX', x),
      pars.singlePar('fromY', y),
      pars.singlePar('toX') ?? x + pars.singlePar('moveX', 0),
      pars.singlePar('toY') ?? y + pars.singlePar('moveY', 0),
      pars.rangePar('vDir', 30),
      pars.rangePar('vSpd', 300),
      pars.rangePar('aspd', 2),
      pars.singlePar('orient', false),
      pars.singlePar('local', false),
    );
    flight.setPosCallback(place);
    flight.setRotCallback(turn);
    return flight;
  }

  /** It stays where it has come. */
  protected override _end(flight: MissileTween<Target>): void {
    MissileTween.destroy(flight, false);
  }
}

function place(target: Target, x: number, y: number, local: boolean): void {
  const [toX, toY] = local ? [target.x + x, target.y + y] : [x, y];
  if (target instanceof GObject) target.setXY(toX, toY);
  else target.pos(toX, toY);
}

/** Turns towards the way of the flight, but not at once. */
function turn(target: Target, degrees: number): void {
  const step = turnSpeed * TimeUtil.elapsed;
  const { rotation } = target;
  target.rotation = rotation < degrees ? Math.min(degrees, rotation + step) : Math.max(degrees, rotation - step);
}
