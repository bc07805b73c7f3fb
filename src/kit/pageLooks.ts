import type { Look, PageLook } from '../../world/format/screen';
import { type EaseFunction, ease } from '../engine/time/ease';
import { Tween } from '../engine/time/Tween';
import type { Controller, PageFollower } from './Controller';
import type { GObject } from './GObject';

type Value = string | number | boolean;
type Prop = keyof Look;

/** What one child takes on with the pages of one controller, page by page; all copies of the component share it. */
export interface PagePlan {
  shown: boolean[] | null;
  values: { prop: Prop; byPage: Value[] }[];
  seconds: number;
  ease: EaseFunction;
}

/** A look's members, whatever kind of object they meet: the title of a button answers for its text. */
const membersOf = (object: GObject) => object as unknown as Record<Prop, Value>;

/** Resolves page names. `child` has just been built: on pages that set nothing it looks as it does now. */
export function planPages(def: PageLook, controller: Controller, child: GObject): PagePlan {
  const { show, set = {} } = def;
  const looks = controller.pages.map((name, i) => set[name] ?? set[i] ?? set['default'] ?? {});
  const props = new Set(looks.flatMap((look) => Object.keys(look) as Prop[]));
  const members = membersOf(child);
  return {
    shown: show ? controller.pages.map((name, i) => show.includes(name) || show.includes(i)) : null,
    values: [...props]
      .filter((prop) => prop in child)
      .map((prop) => ({ prop, byPage: looks.map((look) => look[prop] ?? members[prop]) })),
    seconds: def.ease?.seconds ?? 0,
    ease: ease[def.ease?.curve ?? 'quadOut'],
  };
}

/** Ties a child to the pages of a controller. */
export class PageBinding implements PageFollower {
  private _hidden = false;
  private _tween: Tween | null = null;
  /** Where the running tween leads. */
  private _goal: Record<string, number> = {};

  constructor(
    private readonly _child: GObject,
    private readonly _plan: PagePlan,
  ) {}

  _pageChanged(page: number, previous: number, eased: boolean): void {
    const { _child: child, _plan: plan } = this;
    if (child.disposed) return;
    // What is still on its way goes on from where it is.
    const goal = this._tween?.running ? this._goal : {};
    const members = membersOf(child);
    for (const { prop, byPage } of plan.values) {
      // What two pages have in common is left alone: code may have changed it since.
      if (byPage[page] === byPage[previous]) continue;
      const value = byPage[page];
      if (typeof value === 'number') goal[prop] = value + child.driftOf(prop);
      else members[prop] = value;
    }
    this._moveTo(goal, eased && plan.seconds > 0);
    const hidden = plan.shown?.[page] === false;
    if (hidden !== this._hidden) {
      this._hidden = hidden;
      child._hideByPage(hidden);
    }
  }

  private _moveTo(goal: Record<string, number>, eased: boolean): void {
    this._tween?.clear();
    this._tween = null;
    this._goal = goal;
    if (!eased) Object.assign(this._child, goal);
    else if (Object.keys(goal).length) {
      this._tween = Tween.to(this._child, goal, this._plan.seconds * 1000, { ease: this._plan.ease });
    }
  }
}
