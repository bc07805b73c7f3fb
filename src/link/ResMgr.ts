import type { LocalSetting } from '../../world/tables/types';
import { loader, type ResourceType } from '../engine/load/Loader';
import { AppSetting } from '../foundation/AppSetting';
import { ttt } from '../foundation/text';
import { Zip } from '../foundation/Zip';
import { Platform } from '../platform/Platform';
import { ResourceLoader } from './ResourceLoader';
import { loadingSlot } from './services';
import { isInside, Names, parsePackagedList, parseVersionList } from './versionLists';

// biome-ignore lint/suspicious/noExplicitAny: what a file holds is its reader's matter
type FileAnswer = (ok: boolean, data: any) => void;
type Done = (error?: string) => void;

/** One file that was asked for. */
class FetchedFile {
  complete = false;
  /** Undefined until it is there, and for good when it didn't come. */
  data: unknown;
  private readonly _callbacks: FileAnswer[] = [];

  constructor(readonly path: string) {}

  get failed(): boolean {
    return this.complete && this.data === undefined;
  }

  finish(data: unknown): void {
    this.complete = true;
    this.data = data;
    for (const callback of this._callbacks.splice(0)) this.tell(callback);
  }

  tell(callback: FileAnswer): void {
    if (this.complete) callback(!this.failed, this.data);
    else this._callbacks.push(callback);
  }
}

/** Finds the present version of every file, and keeps the few files that are read only once. */
export class ResMgr {
  /** How long its reader needs a file, in seconds. All are kept for the whole run. */
  static readonly Persist = { never: 0, soon: 10, awhile: 120, forever: 360_000 } as const;

  private static _me: ResMgr | null = null;

  private _localSet: LocalSetting = {};
  private _cache: FetchedFile[] = [];
  private _versions = new Names();
  private _packaged = new Names();

  static get me(): ResMgr {
    ResMgr._me ??= new ResMgr();
    return ResMgr._me;
  }

  /** Where a page is served from "bin", the resources lie beside it in "cdn". */
  static hijackLayaForDebug(): void {
    const root = loader.rootPath.trim();
    console.log('exePath', root);
    const folder = root.replace(/[/\\]$/, '').replace(/([/\\])bin$/, '$1cdn$1');
    loader.rootPath = folder;
    loader.basePath = folder;
    console.log('exePath', folder);
  }

  /** What "local/gameset.json" says; empty without it. */
  get localSet(): LocalSetting {
    return this._localSet;
  }

  get configLocal(): boolean {
    return this._localSet.resourceLocal === true;
  }

  get resourceDebug(): boolean {
    return Platform.isLayaIDE;
  }

  /** Learns the versions of all files: "base" or "base-diff", or "" when files have none. Answers an error, or nothing. */
  sync(resVer: string | null | undefined, callback: Done): void {
    // A file that failed the last time deserves another try.
    this._cache = this._cache.filter((file) => !file.failed);
    console.log('try read gameset.json');
    loadingSlot.use.setInfo(ttt('读取本地配置..'), 0.2);
    const { never } = ResMgr.Persist;
    const withSettings: FileAnswer = (ok, settings) => {
      this._localSet = (ok && settings) || {};
      // A published page needs no versions to find its files, but its browser keeps for good what is asked for by one.
      if (this.resourceDebug && import.meta.env?.PROD) this._learnVersions(resVer, () => callback());
      // Other pages' files lie under their own names, and so do those of a package that holds them all.
      else if (this.resourceDebug || !AppSetting.resourceUrl) callback();
      else this._syncVersions(resVer, callback);
    };
    this.fetchFile('local/gameset.json', 'json', withSettings, never);
  }

  /**
   * The content of a file that is loaded once a run; who asks again gets the same answer, at once when it is there.
   * `compressed` files are zlib streams.
   */
  fetchFile(
    path: string,
    resType: ResourceType,
    callback?: FileAnswer | null,
    _persistTime?: number,
    compressed = false,
  ): void {
    let file = this._find(path);
    if (!file) {
      file = new FetchedFile(path);
      this._cache.push(file);
      const finish = (_: string, data: unknown) => {
        this._find(path)?.finish(compressed ? unwrap(path, data, resType) : (data ?? undefined));
      };
      ResourceLoader.load(path, finish, null, compressed ? 'buffer' : resType);
    }
    if (callback) file.tell(callback);
  }

  /** The content of a file that was fetched; `giveUpThen` forgets it here. */
  // biome-ignore lint/suspicious/noExplicitAny: what a file holds is its reader's matter
  getFile(path: string, giveUpThen = false): any {
    const file = this._find(path);
    if (giveUpThen) this._cache = this._cache.filter((other) => other !== file);
    return file?.data;
  }

  /** The real path of a file: that of its present version, or of the copy that came with the program. */
  toCDNFile(file: string): string {
    const versioned = this._versions.to.get(file) ?? file;
    return this._packaged.to.get(versioned) ?? versioned;
  }

  /** The absolute address of a file. */
  verifyPath(file: string): string {
    return loader.formatUrl(file);
  }

  private _fromCDNFile(path: string): string {
    const versioned = this._packaged.from.get(path) ?? path;
    return this._versions.from.get(versioned) ?? versioned;
  }

  private _find(path: string): FetchedFile | undefined {
    return this._cache.find((file) => file.path === path);
  }

  private _syncVersions(resVer: string | null | undefined, callback: Done): void {
    loader.basePath = AppSetting.getResRootUrl();
    this._hijackLaya();
    console.log('try read local res list');
    loadingSlot.use.setInfo(ttt('读取本地配置..'), 0.21);
    this._readText('local/local_cdn.zip', (text) => {
      if (!text) console.error('read local_cdn.zip failed');
      this._packaged = text ? parsePackagedList(text) : new Names();
      this._hijackLaya();
      this._learnVersions(resVer, callback);
    });
  }

  private _learnVersions(resVer: string | null | undefined, callback: Done): void {
    console.log('try update ver');
    loadingSlot.use.setInfo(ttt('检测资源版本..'), 0.22);
    this._updateVer(resVer, (versions) => {
      if (typeof versions === 'string') {
        callback(versions);
        return;
      }
      this._versions = versions;
      this._hijackLaya();
      callback();
    });
  }

  /** Lets the loader ask here. It asks the same several times in a row, so each way keeps its last answer. */
  private _hijackLaya(): void {
    loader.mapUrl = withMemory((url) => this.toCDNFile(url));
    loader.unmapUrl = withMemory((url) => this._fromCDNFile(url));
  }

  private _updateVer(resVer: string | null | undefined, done: (versions: Names | string) => void): void {
    const version = resVer?.trim() ?? '';
    if (!version) {
      done(new Names());
      return;
    }
    const dash = version.indexOf('-');
    const base = dash < 0 ? version : version.slice(0, dash);
    const diff = dash < 0 ? '' : version.slice(dash + 1);
    if (!base || !isInside(base) || !isInside(diff)) {
      done(`resource version invalid: ${version}`);
      return;
    }
    this._updateVerByMD5(base, (versions) => {
      if (typeof versions === 'string' || !diff) done(versions);
      else this._updateVerByMD5(diff, (newer) => done(typeof newer === 'string' ? newer : versions.add(newer)));
    });
  }

  private _updateVerByMD5(name: string, done: (versions: Names | string) => void): void {
    const file = `${name}.zip`;
    console.log('read md5 file', file);
    this._readText(file, (text) => done(text ? parseVersionList(name, text) : `update ${file} failed`));
  }

  private _readText(file: string, done: (text: string | null) => void): void {
    this.fetchFile(file, 'text', (ok, text) => done(ok ? text : null), ResMgr.Persist.never, true);
  }
}

function withMemory(find: (url: string) => string): (url: string) => string {
  let question: string | null = null;
  let answer = '';
  return (url) => {
    if (url !== question) [question, answer] = [url, find(url)];
    return answer;
  };
}

/** What a zlib file holds; undefined when it is damaged, or missing. */
function unwrap(file: string, data: unknown, type: ResourceType): unknown {
  if (!data) {
    console.error('file data null');
    return undefined;
  }
  try {
    if (type === 'buffer') return Zip.inflate2Buff(data as ArrayBuffer);
    if (type === 'text') return Zip.inflate2text(data as ArrayBuffer);
    if (type === 'json') return Zip.inflate2json(data as ArrayBuffer);
  } catch (error) {
    console.error('file damaged:', file, error);
    return undefined;
  }
  console.error('invalid zip file type:', type);
  return undefined;
}
