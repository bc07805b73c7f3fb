import type { Texture } from 'three';
import { loader } from '../../engine/load/Loader';
import type { Texture as Picture } from '../../engine/pixi';
import { SharedTexture } from '../../engine/three/SharedTexture';
import { ObjectPool } from '../../foundation/ferrun/ObjectPool';
import { ResourceCache } from './ResourceCache';
import { SharedHandle, SharedResource } from './SharedResource';

/** A loaded picture, or a texture that somebody has made and given a name. */
class TextureResource extends SharedResource {
  static readonly s_name = 'TextureResource';
  static readonly s_pool = new ObjectPool(30, () => new TextureResource());

  texture: Texture | null = null;
  /** For a texture that was made here: whether it ends with this resource. Null for a loaded one. */
  private _holdTexture: boolean | null = null;

  get empty(): boolean {
    return !this.texture;
  }

  /** A made texture is of no use to anybody when its last handle has gone. */
  get needGabage(): boolean {
    return !this.refCount && this._holdTexture !== null;
  }

  wrap(name: string, texture: Texture, hold: boolean): void {
    this.url = name;
    this.texture = texture;
    this._holdTexture = hold;
  }

  protected _take(loaded: unknown): void {
    this.texture = SharedTexture.of((loaded as Picture).source);
  }

  protected _free(): void {
    const { texture, _holdTexture: hold } = this;
    this.texture = null;
    this._holdTexture = null;
    if (hold) texture?.dispose();
    else if (hold === null && this.url) loader.clearRes(this.url);
  }
}

export class TextureHandle extends SharedHandle {
  static readonly s_name = 'TextureHandle';
  static readonly s_pool = new ObjectPool(50, () => new TextureHandle());

  declare resource: TextureResource | null;

  /** Null while it is loading, and when that has failed. */
  get texture(): Texture | null {
    return this.resource?.texture ?? null;
  }

  override get complete(): boolean {
    return this.resource?.complete ?? false;
  }
}

/** The textures of the 3D scenes: pictures by their addresses, and those drawn by the game by their names. */
export class TextureMgr extends ResourceCache<TextureResource, TextureHandle> {
  private static _me: TextureMgr | null = null;

  static get me(): TextureMgr {
    TextureMgr._me ??= new TextureMgr();
    return TextureMgr._me;
  }

  private constructor() {
    super(4, TextureResource, TextureHandle);
  }

  override release(handle: TextureHandle | null | undefined): null {
    const resource = handle?.resource;
    super.release(handle);
    if (resource?.needGabage) this._drop(resource);
    return null;
  }

  exist(nameOrUrl: string): boolean {
    return this._find(nameOrUrl) !== undefined;
  }

  /** Gives a texture a name, by which it can be fetched until its last handle is released; then it ends, if it is held. */
  wrap(name: string, texture: Texture, holdNative = true): TextureHandle {
    if (this._find(name)?.texture !== texture) {
      this.clear(name);
      const resource = TextureResource.create(null);
      resource.wrap(name, texture, holdNative);
      this._resources.push(resource);
    }
    return this._hold(this._find(name)!);
  }

  /** Drops a texture at once; whoever still holds it has none from then on. */
  clear(nameOrUrl: string): void {
    this._drop(this._find(nameOrUrl));
  }
}
