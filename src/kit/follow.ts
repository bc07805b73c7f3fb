import type { FollowDef } from '../../world/format/screen';
import type { GObject } from './GObject';

/** Hears of every move and resize of another object, with the rectangle that it had before. */
export interface Follower {
  _targetChanged(left: number, top: number, width: number, height: number): void;
}

/** Keeps an object as large as another one. */
export class SizeFollower implements Follower {
  constructor(
    private readonly _owner: GObject,
    private readonly _target: GObject,
  ) {
    _target._addFollower(this);
    this._targetChanged();
  }

  _targetChanged(): void {
    this._owner.setSize(this._target.width, this._target.height);
  }

  end(): void {
    this._target._removeFollower(this);
  }
}

/** Between a picture and the letters that it stands before. */
const letterGap = 8;

type AxisRule = FollowDef['x'] | FollowDef['y'];

/** How one side of an object answers its target; a number each for place and size. */
class Axis {
  shift = 0;
  grow = 0;
  // Proportions from before the target shrank to nothing: the way back.
  private _place = 0;
  private _part = 0;

  constructor(private readonly _rule: AxisRule) {}

  follow(place: number, size: number, oldPlace: number, oldSize: number, newPlace: number, newSize: number): void {
    this.shift = newPlace - oldPlace;
    this.grow = 0;
    const change = newSize - oldSize;
    if (this._rule === 'center' || this._rule === 'middle') this.shift += change / 2;
    else if (this._rule === 'right' || this._rule === 'bottom') this.shift += change;
    else if (this._rule === 'stretch') this.grow = change;
    else if (this._rule === 'scale') this._scale(place, size, oldPlace, oldSize, newPlace, newSize);
    else if (!this._rule || this._rule === 'letters') this.shift = 0;
  }

  private _scale(place: number, size: number, oldPlace: number, oldSize: number, newPlace: number, newSize: number) {
    if (oldSize > 0) {
      this._place = (place - oldPlace) / oldSize;
      this._part = size / oldSize;
    }
    this.shift = newPlace + this._place * newSize - place;
    this.grow = this._part * newSize - size;
  }
}

/**
 * A rule of the package: how an object answers when its parent or a sibling changes place or size. It only adds what
 * has changed, so what code did to the object stays.
 */
export class FollowRule implements Follower {
  private readonly _x: Axis;
  private readonly _y: Axis;
  private _busy = false;

  constructor(
    private readonly _owner: GObject,
    private readonly _target: GObject,
    private readonly _rule: FollowDef,
  ) {
    const rule = _rule;
    this._x = new Axis(rule.x);
    this._y = new Axis(rule.y);
    _target._addFollower(this);
  }

  _targetChanged(left: number, top: number, width: number, height: number): void {
    if (this._owner.disposed) {
      this._target._removeFollower(this);
      return;
    }
    // Two siblings that follow each other would go on for ever.
    if (this._busy) return;
    this._busy = true;
    const { _owner: owner, _target: target, _x: x, _y: y } = this;
    // A child lives in its parent's space: only the size matters there.
    const inside = owner.parent === target;
    if (this._rule.x === 'letters') owner.x += target.lettersLeft - letterGap - owner.width - owner.left;
    x.follow(owner.left, owner.width, inside ? 0 : left, width, inside ? 0 : target.left, target.width);
    y.follow(owner.top, owner.height, inside ? 0 : top, height, inside ? 0 : target.top, target.height);
    owner._follow(x.shift, y.shift, x.grow, y.grow);
    this._busy = false;
  }
}
