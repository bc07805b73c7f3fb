import type { GObject } from './GObject';
import { UIPackage } from './UIPackage';

/** Keeps objects by the address they were made from. A kept object comes back as it was left. */
export class GObjectPool {
  private readonly _kept = new Map<string, GObject[]>();

  /** A kept object, or a new one; null for a missing asset. */
  getObject(address: string): GObject | null {
    const kept = this._kept.get(address);
    for (let object = kept?.pop(); object; object = kept?.pop()) if (!object.disposed) return object;
    return UIPackage.createObjectFromURL(address);
  }

  returnObject(object: GObject): void {
    if (object.disposed) return;
    const address = object.address ?? '';
    const kept = this._kept.get(address);
    if (!kept) this._kept.set(address, [object]);
    else if (!kept.includes(object)) kept.push(object);
  }

  /** Ends all kept objects. */
  clear(): void {
    for (const kept of this._kept.values()) for (const object of kept) object.dispose();
    this._kept.clear();
  }
}
