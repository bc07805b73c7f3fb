import { EventDispatcher } from '../foundation/EventDispatcher';
import { arrays } from '../foundation/ferrun/arrays';
import { ParkVisibleLevel } from './ParkVisibleLevel';
import { VornPark } from './VornPark';

interface Wish {
  dlgName: string;
  state: number;
}

/** Hides as much of the park as any open screen asks for. */
export class ParkVisibleController extends EventDispatcher {
  static readonly Events = {
    /** Whether vorns and visitors may be seen; told again with each change that leaves the park to be seen. */
    customer_vornVis: 'cv',
  } as const;

  /** The same, for those who come later. */
  static CustomerVornVis = true;

  private static _me: ParkVisibleController | null = null;

  private readonly _wishes: Wish[] = [];

  static get me(): ParkVisibleController {
    ParkVisibleController._me ??= new ParkVisibleController();
    return ParkVisibleController._me;
  }

  pushState(wish: Wish): void {
    this._wishes.push(wish);
    this._apply();
  }

  removeState(dlgName: string): void {
    arrays.removeFirstIf(this._wishes, (wish) => wish.dlgName === dlgName);
    this._apply();
  }

  private _apply(): void {
    const level = this._wishes.reduce((bits, { state }) => bits | state, ParkVisibleLevel.allVisible as number);
    const showsPark = level < ParkVisibleLevel.other;
    ParkVisibleController.CustomerVornVis = level === ParkVisibleLevel.allVisible;
    // Past the node: switched off, every page would lose its place in the drawing order.
    VornPark.me.scene.root.sprite.visible = showsPark;
    if (showsPark) this.event(ParkVisibleController.Events.customer_vornVis, ParkVisibleController.CustomerVornVis);
  }
}
