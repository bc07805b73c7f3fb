import { GObject } from './GObject';

/** A name for several siblings; nothing on the screens needs more of it. */
export class UiGroup extends GObject {
  override get asGroup(): UiGroup {
    return this;
  }
}
