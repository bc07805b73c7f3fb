import { GComponent } from './GComponent';

/** The root of all windows: as large as the stage, and follows it. */
export declare class UiRoot extends GComponent {
  static readonly inst: UiRoot;
}
