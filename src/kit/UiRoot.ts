import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { GComponent } from './GComponent';

/** The root of all windows: as large as the stage, and follows it. */
export class UiRoot extends GComponent {
  private static _inst: UiRoot | null = null;

  static get inst(): UiRoot {
    UiRoot._inst ??= new UiRoot();
    return UiRoot._inst;
  }

  private constructor() {
    super();
    this.name = 'root';
    stage.on(Event.RESIZE, this, this._fit);
    this._fit();
  }

  private _fit(): void {
    this.setSize(stage.width, stage.height);
  }
}
