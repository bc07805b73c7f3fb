import { loader, type ResourceType } from '../engine/load/Loader';
import { Handler } from '../foundation/Handler';
import { smartCall } from '../foundation/values';

// biome-ignore lint/suspicious/noExplicitAny: what it is depends on the address
type Loaded = (url: string, resource: any) => void;

/** Loads single files; the answer names the address, and holds null for a file that didn't come. */
export class ResourceLoader {
  static load(url: string, callback: Loaded | null, thisObj?: unknown, resType?: ResourceType): void {
    loader.load(
      url,
      Handler.create(null, () => smartCall(callback, thisObj, url, loader.getRes(url))),
      resType,
    );
  }

  static load2D(url: string, callback: Loaded | null, thisObj?: unknown): void {
    ResourceLoader.load(url, callback, thisObj);
  }

  /** The pictures of 3D scenes; everything else is a particle effect. */
  static load3D(url: string, callback: Loaded | null, thisObj?: unknown): void {
    ResourceLoader.load(url, callback, thisObj, /\.(png|jpe?g|webp)$/i.test(url) ? 'image' : 'effect');
  }
}
