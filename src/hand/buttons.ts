import { Event } from '../engine/tree/Event';
import type { GObject } from '../kit/GObject';
import { UiRoot } from '../kit/UiRoot';
import { type Place, placeOf } from './place';

export interface Button extends Place {
  /** The names on the way there, to tell it from others. */
  name: string;
}

/** Everything that answers to a click in its middle now, the lowest first. */
export function buttons(): Button[] {
  const found: Button[] = [];
  collect(UiRoot.inst, '', found);
  return found;
}

function collect(object: GObject, path: string, found: Button[]): void {
  if (!object.shown || !object.touchable) return;
  if (object.displayObject.hasListener(Event.CLICK)) {
    const place = placeOf(object);
    if (place.touchable) found.push({ name: path, ...place });
  }
  for (const child of object.asCom?.children ?? []) collect(child, child.name ? `${path}/${child.name}` : path, found);
}
