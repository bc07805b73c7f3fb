import { loader, type ResourceEntry } from '../engine/load/Loader';
import type { Listener } from '../foundation/EventDispatcher';
import { frameClock } from '../foundation/FrameClock';
import { FreeList } from '../foundation/ferrun/FreeList';
import { Handler } from '../foundation/Handler';
import { smartCall } from '../foundation/values';
import type { GObject } from '../kit/GObject';
import { UIPackage } from '../kit/UIPackage';
import { mainPackage } from './UIWrapperUtil';

export const UIPackState = { Nil: 0, Loading: 1, Success: 2, Failed: 3 } as const;

/** Where a package lies; its path has no extension. */
export interface UIPackInfo {
  name: string;
  path: string;
  resources: ResourceEntry[];
}

/** A package by its description, or by the name under which it was described before. */
export type PackRef = UIPackInfo | string | null | undefined;

interface Pack extends UIPackInfo {
  state: number;
  /** Told in this order, each as often as it was added. */
  waiting: { callback: Listener; thisObj: unknown }[];
}

/** An object that comes as soon as its package is there. */
export interface UIHandle {
  name: string;
  pack: UIPackInfo | null;
  ui: GObject | null;
  callback: Listener | null | undefined;
  thisObj: unknown;
}

const millisecondsUntilRetry = 1888;

/** Loads UI packages, each once, and builds objects from them. For a package that is ready, the answer comes inside the call. */
export class UILoader {
  private static _me: UILoader | null = null;

  private readonly _packs = new Map<string, Pack>();
  /** What the UI kit knows: name to path. */
  private readonly _packages = new Map<string, string>();
  private readonly _handles = new FreeList<UIHandle>();

  static get me(): UILoader {
    UILoader._me ??= new UILoader();
    return UILoader._me;
  }

  /**
   * Calls back with the package and whether it is ready. `rudely` goes on trying, and calls back after each attempt;
   * without it a package that has failed once stays failed.
   */
  preparePack(ref: PackRef, callback?: Listener | null, thisObj?: unknown, rudely = false): void {
    const pack = this._fetchPack(ref);
    if (!pack || pack.state === UIPackState.Success || pack.state === UIPackState.Failed) {
      smartCall(callback, thisObj, pack, pack?.state === UIPackState.Success);
      return;
    }
    if (callback) pack.waiting.push({ callback, thisObj });
    if (pack.state === UIPackState.Loading) return;
    pack.state = UIPackState.Loading;
    loader.load(
      pack.resources,
      Handler.create(this, (came: boolean) => this._loaded(pack, came, rudely)),
    );
  }

  /** Calls back with a new object, or with null when its package failed; `rudely` as in `preparePack`. */
  loadUI(uiName: string, ref: PackRef, callback: Listener | null, thisObj?: unknown, rudely = false): void {
    const build = (pack: Pack | null, ready: boolean) => {
      smartCall(callback, thisObj, ready ? UIPackage.createObject(pack!.name, uiName) : null);
    };
    this.preparePack(ref, build, null, rudely);
  }

  /** `loadUI` that can be called off: the handle gets the object, and `callback` the handle. */
  fetchUI(uiName: string, ref: PackRef, callback?: Listener | null, thisObj?: unknown): UIHandle {
    const handle: UIHandle = { name: uiName, pack: this._fetchPack(ref), ui: null, callback, thisObj };
    this._handles.push(handle);
    this.preparePack(ref, (pack: Pack | null, ready: boolean) => {
      if (!this._handles.remove(handle)) return;
      if (ready) handle.ui = UIPackage.createObject(pack!.name, uiName);
      smartCall(callback, thisObj, handle);
    });
    return handle;
  }

  /** Calls a request off, and on demand ends its object. Answers null, so that the field is cleared in the same statement. */
  releaseUI(handle: UIHandle | null | undefined, releaseUI = false): null {
    if (!handle) return null;
    this._handles.remove(handle);
    if (releaseUI && handle.ui) {
      handle.ui.dispose();
      handle.ui = null;
    }
    return null;
  }

  /** A new object when the package is there already. */
  loadUISync(uiName: string, ref: PackRef): GObject | null {
    const pack = this._getPack(ref);
    return pack?.state === UIPackState.Success ? UIPackage.createObject(pack.name, uiName) : null;
  }

  getPackState(ref: PackRef): number {
    return this._getPack(ref)?.state ?? UIPackState.Nil;
  }

  /** Hands a loaded package to the UI kit, once per name. Answers whether the kit can read it. */
  addPackage(name: string, path: string): boolean {
    if (this._packages.has(name)) return true;
    if (!UIPackage.addPackage(path)) return false;
    this._packages.set(name, path);
    return true;
  }

  getPackageFullname(name?: string | null): string {
    return name || mainPackage;
  }

  private _loaded(pack: Pack, came: boolean, rudely: boolean): void {
    const ready = came && this.addPackage(pack.name, pack.path);
    pack.state = ready ? UIPackState.Success : UIPackState.Failed;
    const { waiting } = pack;
    if (ready || !rudely) pack.waiting = [];
    for (const { callback, thisObj } of [...waiting]) callback.call(thisObj, pack, ready);
    if (ready || !rudely) return;
    pack.state = UIPackState.Nil;
    frameClock.later(millisecondsUntilRetry, () => this.preparePack(pack, null, null, true));
  }

  private _getPack(ref: PackRef): Pack | null {
    return (ref && this._packs.get(typeof ref === 'string' ? ref : ref.name)) || null;
  }

  /** The first description of a name holds. */
  private _fetchPack(ref: PackRef): Pack | null {
    const known = this._getPack(ref);
    if (known || !ref || typeof ref === 'string') return known;
    const pack: Pack = { ...ref, state: UIPackState.Nil, waiting: [] };
    this._packs.set(pack.name, pack);
    return pack;
  }
}
