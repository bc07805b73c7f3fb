import { Cfg } from '../../foundation/Cfg';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { UiLoader } from '../../kit/UiLoader';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { FragmentItemWrapper } from './FragmentItemWrapper';

/** A fossil on its way from its cell into a slot of the skeleton. */
export interface Flight {
  cell: FragmentItemWrapper;
  button: GObject;
  pos: string;
}

/** Lets fossils fly into a skeleton, one leaving after the other. */
export class FossilFlights extends UIWrapperBase {
  private _landed: (flight: Flight) => void = () => {};
  private _waiting: Flight[] = [];
  private _inAir = 0;
  private _idle: UiLoader[] = [];

  override onInit(landed: (flight: Flight) => void): void {
    this._landed = landed;
  }

  /** From the first launch until the last has landed, and no other is due. */
  get busy(): boolean {
    return this._waiting.length > 0 || this._inAir > 0;
  }

  start(flights: Flight[]): void {
    this._waiting = flights;
    this._inAir = flights.length;
    this._launch(0);
  }

  private _launch(n: number): void {
    const flight = this._waiting.at(n);
    if (!flight) {
      this._waiting = [];
      return;
    }
    const { autoPuzzle } = Cfg.VornPuzzleCfg;
    const image = this._takeImage(flight.cell);
    const { x, y } = flight.button;
    const seconds = Math.hypot(x - image.x, y - image.y) / autoPuzzle.flySpe;
    this.tweenTo(image, { x, y }, seconds, null, null, () => this._land(image, flight));
    this.addDelayTimer(autoPuzzle.flyInterval, this._launch, n + 1);
  }

  private _land(image: UiLoader, flight: Flight): void {
    image.visible = false;
    this._idle.push(image);
    this._inAir -= 1;
    this._landed(flight);
  }

  /** A picture of the cell's fossil, just over it. */
  private _takeImage(cell: FragmentItemWrapper): UiLoader {
    const image = this._idle.pop() ?? makeImage(this.rootComponent);
    const at = cell.root.localToGlobal(cell.iconX, cell.iconY);
    this.root.globalToLocal(at.x, at.y, at);
    image.setXY(at.x, at.y);
    image.url = cell.url;
    image.visible = true;
    return image;
  }
}

function makeImage(skeleton: GComponent): UiLoader {
  const image = skeleton.addChild(new UiLoader());
  image.fit = 'size';
  image.align = 'center';
  image.valign = 'middle';
  image.setPivot(0.5, 0.5, true);
  image.touchable = false;
  return image;
}
