import { EventDispatcher } from '../foundation/EventDispatcher';
import { missSlot } from './missSlot';

/** What hangs on the pages of a controller. */
export interface PageFollower {
  _pageChanged(page: number, previous: number, eased: boolean): void;
}

/** A set of pages, one of which shows. What the package ties to a page follows at once. */
export class Controller extends EventDispatcher {
  static readonly CHANGED = 'changed';
  /** Off: values tied to pages are set at once even where the package eases them. */
  static easing = true;

  private _page: number;
  private _previousPage = -1;
  private readonly _followers: PageFollower[] = [];

  constructor(
    readonly name: string,
    readonly pages: readonly string[],
    page = 0,
  ) {
    super();
    this._page = page;
  }

  /** Index of the page that shows; an index outside the pages changes nothing. */
  get page(): number {
    return this._page;
  }

  set page(page: number) {
    this._turn(page, Controller.easing);
  }

  /** Name of the page that shows; an unknown name changes nothing. */
  get pageName(): string {
    return this.pages[this._page] ?? '';
  }

  set pageName(name: string) {
    const page = this.pages.indexOf(name);
    if (page < 0) missSlot.use.tell(`The controller "${this.name}" has no page "${name}"`);
    this.page = page;
  }

  /** -1 before the first change. */
  get previousPage(): number {
    return this._previousPage;
  }

  /** Index of a page given by name or index; -1 for none. */
  indexOf(page: string | number): number {
    return typeof page === 'string' ? this.pages.indexOf(page) : page in this.pages ? page : -1;
  }

  /** Turns to a page without any easing, as a component does while it is being built. */
  _turnAtOnce(page: number): void {
    this._turn(page, false);
  }

  /** The follower takes on the present page now, and every later one. */
  _addFollower(follower: PageFollower): void {
    this._followers.push(follower);
    follower._pageChanged(this._page, -1, false);
  }

  private _turn(page: number, eased: boolean): void {
    if (page === this._page || !(page in this.pages)) return;
    const previous = this._page;
    this._previousPage = previous;
    this._page = page;
    for (const follower of this._followers) follower._pageChanged(page, previous, eased);
    this.event(Controller.CHANGED);
  }
}
