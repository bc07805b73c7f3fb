import { EventDispatcher } from '../../foundation/EventDispatcher';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { xlaya } from '../../foundation/xlaya';
import { audioOut } from '../host/audio';
import { network, pageFolder } from '../host/network';
import { pictures } from '../host/pictures';
import { Texture } from '../pixi';
import { isComplete, join, kindOf, sibling, withExtension } from './address';
import { Sheet } from './Sheet';
import { sheets } from './sheets';

/**
 * An "image" holds many pictures, side by side. A "picture" shows whole and at any size: it gets smaller versions, which
 * neighbours would bleed into. A "sheet" is the mere file of an image that is read when somebody shows it.
 */
export type ResourceType = 'buffer' | 'text' | 'json' | 'image' | 'picture' | 'sheet' | 'rig' | 'effect' | 'sound';
export interface ResourceEntry {
  url: string;
  type?: ResourceType;
  /** Of an image that is to become a `Sheet`: the game goes on with an empty one until the file comes. */
  size?: [width: number, height: number];
}

/** One address on its way, and everybody who waits for it. */
interface Request {
  url: string;
  type: ResourceType;
  failures: number;
  waiting: Handler[];
}

const isDrawn = (type: ResourceType) => /image|picture|sheet|rig/.test(type);

type Answer = (content: unknown) => void;

type Make = (bytes: ArrayBuffer, done: Answer, url: string) => void;

const readPicture =
  (autoGenerateMipmaps: boolean): Make =>
  (file, done) =>
    Sheet.read(file, autoGenerateMipmaps, (sheet) => {
      if (sheet) sheets.add(sheet);
      done(sheet && new Texture({ source: sheet }));
    });

/** What becomes of a file's bytes; types without an entry are used as they come. */
const make: Partial<Record<ResourceType, Make>> = {
  image: readPicture(false),
  picture: readPicture(true),
  sound: (bytes, done, url) => audioOut().decode(bytes, done, url),
};

/** A slow line may take its time over an atlas. */
const longestLoad = 120_000;

/** Milliseconds until a failed file that somebody still wants is asked for again. */
const pause = 3000;

/**
 * Fetches files: a few at a time, with retries, from a cache the second time. The answer always comes later, after failure
 * as after success; then the resource can be read by its address, or there is none. Sends "error" with the address of a
 * file that failed for good; such a file is fetched anew when it is next asked for.
 */
export class Loader extends EventDispatcher {
  /** Files in flight at once. */
  maxLoader = 5;
  /** Somebody plays, and would see the milliseconds that a browser takes to send a request: only one file sets off in a frame. */
  isGentle = false;
  /** Further tries for a file that fails. */
  retryNum = 1;
  /** Milliseconds between tries. */
  retryDelay = 0;
  /** Where relative addresses start. */
  basePath = pageFolder();
  /** Where addresses that begin with "/" start. */
  rootPath = pageFolder();
  /** From the address that the game uses to the real one, and back; asked at every request. */
  mapUrl: ((url: string) => string) | null = null;
  unmapUrl: ((url: string) => string) | null = null;

  private readonly _resources = new Map<string, { type: ResourceType; content: unknown }>();
  private readonly _pending = new Map<string, Request>();
  private readonly _queue: Request[] = [];
  private _flying = 0;
  private _ended = 0;

  /**
   * Loads one address (answer: content or null) or a list (answer: whether every entry came). Without a type the extension
   * decides. Rigs and effects are named without extension or by their JSON file; their atlas comes with them.
   */
  load(url: string | ResourceEntry[], done: Handler | null = null, type?: ResourceType): void {
    if (typeof url === 'string') this._load(this._ownName(url), done, type);
    else this._loadAll(url, done);
  }

  /**
   * For what stays: when the network was away for a moment, a file of the game is asked for again until it comes or nobody wants
   * it any more. `take` gets every answer, also null.
   */
  keepAsking(url: string, type: ResourceType, isWanted: () => boolean, take: Answer): void {
    const ask = () => {
      if (isWanted()) this.load(url, Handler.create(null, answer), type);
    };
    const answer = (content: unknown) => {
      if (!isWanted()) return;
      take(content);
      if (!content && !isComplete(url)) frameClock.later(pause, ask);
    };
    ask();
  }

  /** Whether anything is on its way. */
  get busy(): boolean {
    return this._pending.size > 0;
  }

  /** How much is on its way, and how much has come or failed since the start. */
  get progress(): { pending: number; ended: number } {
    return { pending: this._pending.size, ended: this._ended };
  }

  /**
   * Calls back in the frame in which none of the game's own pictures is on its way any more, or after so many milliseconds.
   * Music may still come, and pictures of other servers.
   */
  awaitPictures(limit: number, done: () => void): void {
    const latest = frameClock.now + limit;
    const look = () => {
      const waits = [...this._pending.values()].some(({ url, type }) => isDrawn(type) && !isComplete(url));
      if (waits && frameClock.now < latest) return;
      frameClock.clear(this, look);
      done();
    };
    frameClock.loop(this, look);
  }

  /** A loaded resource: ArrayBuffer, text, parsed JSON, texture, or what the type makes of it. */
  // biome-ignore lint/suspicious/noExplicitAny: what it is depends on the type that was asked for
  getRes(url: string): any {
    return this._resources.get(this._ownName(url))?.content ?? null;
  }

  getTexture(url: string): Texture | null {
    const content = this.getRes(url);
    return content instanceof Texture ? content : null;
  }

  /** Drops a resource and frees its graphics memory. The atlas of a rig or effect may serve others and stays. */
  clearRes(url: string): void {
    this.getTexture(url)?.destroy(true);
    this._resources.delete(this._ownName(url));
  }

  /** The absolute address of a path, after mapping. */
  formatUrl(url: string): string {
    const real = this.mapUrl?.(url) ?? url;
    if (isComplete(real)) return real;
    return join(real.startsWith('/') ? this.rootPath : this.basePath, real);
  }

  /** The name that the game has for an address, also when it is asked for by its real one. */
  private _ownName(url: string): string {
    return this.unmapUrl?.(url) ?? url;
  }

  private _load(url: string, done: Handler | null, type = kindOf(url)): void {
    const key = `${type}:${url}`;
    const known = this._pending.get(key);
    if (known) {
      if (done) known.waiting.push(done);
      return;
    }
    const request: Request = { url, type, failures: 0, waiting: done ? [done] : [] };
    this._pending.set(key, request);
    const kept = this._resources.get(url);
    if (kept?.type === type) frameClock.later(0, () => this._answer(request, kept.content));
    else if (type === 'rig' || type === 'effect') this._loadWithAtlas(request);
    else this._enqueue(request);
  }

  /** The list has failed when any entry is missing or empty; its handler runs once, after the last entry. */
  private _loadAll(entries: ResourceEntry[], done: Handler | null): void {
    const failed: string[] = [];
    let left = entries.length;
    const finish = () => {
      if (!done) return;
      xlaya.execute('loader', () => {
        if (failed.length) xlaya.error('[G_ERR]', 'load.failed', ...failed);
        done.runWith(failed.length === 0);
      });
    };
    if (!left) frameClock.later(0, finish);
    for (const { url, type, size } of entries) {
      const count = (content: unknown) => {
        if (!content) failed.push(url);
        left -= 1;
        if (!left) finish();
      };
      if (size) this._promise(this._ownName(url), size, count);
      else this.load(url, Handler.create(null, count), type);
    }
  }

  /** Answers with a picture of that size, which is empty until somebody shows it. */
  private _promise(url: string, size: [number, number], done: Answer): void {
    let texture = this.getTexture(url);
    if (!texture) {
      const sheet = new Sheet(size, (come) => this._load(url, Handler.create(null, come), 'sheet'));
      texture = new Texture({ source: sheet });
      this._resources.set(url, { type: 'image', content: texture });
      sheets.add(sheet);
    }
    frameClock.later(0, () => done(texture));
  }

  /** Both files are requests of their own, so that a figure never holds a place in the queue while it waits for one. */
  private _loadWithAtlas(request: Request): void {
    const path = withExtension(request.url, '.json');
    const withFile = (file: { atlas?: string } | null) => {
      if (!file?.atlas) {
        this._answer(request, file && { file, texture: null });
        return;
      }
      const withTexture = (texture: Texture | null) => this._answer(request, texture && { file, texture });
      this._load(sibling(path, file.atlas), Handler.create(null, withTexture), 'image');
    };
    this._load(path, Handler.create(null, withFile), 'json');
  }

  private _enqueue(request: Request): void {
    this._queue.push(request);
    this._next();
  }

  private _next(): void {
    if (this.isGentle) frameClock.loop(this, this._fetchOne);
    else while (this._hasRoom()) this._fetch(this._queue.shift()!);
  }

  private _fetchOne(): void {
    if (this._hasRoom()) this._fetch(this._queue.shift()!);
    else frameClock.clear(this, this._fetchOne);
  }

  private _hasRoom(): boolean {
    return this._flying < this.maxLoader && this._queue.length > 0;
  }

  private _fetch(request: Request): void {
    const { url, type } = request;
    const isPicture = /image|picture|sheet/.test(type);
    const reply = type === 'text' || type === 'json' ? type : isPicture ? pictures.fileType : 'bytes';
    this._flying += 1;
    network.send({ url: this.formatUrl(url), reply, limit: longestLoad }, ({ status, data }) => {
      const came = status >= 200 && status < 300 && data !== undefined;
      const finish = (content: unknown) => this._end(request, content ?? null);
      if (came && make[type]) make[type](data as ArrayBuffer, finish, url);
      else finish(came ? data : null);
    });
  }

  private _end(request: Request, content: unknown): void {
    // A handler that throws must not cost the queue a place.
    try {
      if (content !== null) this._answer(request, content);
      else if (request.failures < this.retryNum) this._retry(request);
      else this._fail(request);
    } finally {
      this._flying -= 1;
      this._next();
    }
  }

  private _retry(request: Request): void {
    request.failures += 1;
    console.warn('[warn]Retry to load:', request.url);
    frameClock.later(this.retryDelay, () => this._enqueue(request));
  }

  private _fail(request: Request): void {
    console.warn('[error]Failed to load:', request.url);
    this.event('error', request.url);
    xlaya.error('[G_ERR]', 'loader.failed2', request.url);
    this._answer(request, null);
  }

  private _answer(request: Request, content: unknown): void {
    const { url, type, waiting } = request;
    if (content !== null && type !== 'sheet') this._resources.set(url, { type, content });
    this._pending.delete(`${type}:${url}`);
    this._ended += 1;
    xlaya.execute('loader', () => {
      // In a list of its own, so that a JSON array arrives as the one argument that it is.
      for (const done of waiting) done.runWith([content]);
    });
  }
}

export const loader = new Loader();
