import { _Math } from '../foundation/_Math';
import { Promise5T2 } from '../foundation/Promise5';
import { TimeUtil } from '../foundation/TimeUtil';
import { BGAsk } from './BGAsk';
import { WebAPI } from './WebAPI';

type Answer = (content: unknown, fresh: boolean) => void;

/** One file, and who waits for it. */
class FileRecord {
  state: 'idle' | 'loading' | 'loaded' = 'idle';
  /** How often it was loaded, whatever came of it. */
  fetchTimes = 0;
  /** When it was last loaded. */
  time = 0;
  /** Undefined after a failure. */
  data: unknown;
  readonly callbacks: Answer[] = [];

  /** Whether the copy may still be handed out. A failure is believed for a while that grows. */
  isValid(persist: number): boolean {
    const window = this.data === undefined ? Math.min(secondsAfterFailure * this.fetchTimes, persist) : persist;
    return this.state === 'loaded' && TimeUtil.seconds - this.time <= window;
  }

  finish(data: unknown): void {
    this.state = 'loaded';
    this.fetchTimes += 1;
    this.time = TimeUtil.seconds;
    this.data = data;
    for (const callback of this.callbacks.splice(0)) callback(data, true);
  }
}

const secondsAfterFailure = 10;

/** Files that the game's server may change at any time. */
export class RemoteFile {
  /** For how many seconds a copy is good. */
  static readonly Persist = { Ever: Number.MAX_VALUE, Lazy: 1800, Occasion: 300, Immediate: 0 } as const;

  private static _me: RemoteFile | null = null;

  private _maxTryTimes = 1;
  private readonly _files = new Map<string, FileRecord>();

  static get me(): RemoteFile {
    RemoteFile._me ??= new RemoteFile();
    return RemoteFile._me;
  }

  /** How often a file is asked for that doesn't come: 1 to 10. */
  get maxTryTimes(): number {
    return this._maxTryTimes;
  }

  set maxTryTimes(times: number) {
    this._maxTryTimes = _Math.clamp(1, 10, times);
  }

  /** Answers with the content, undefined after a failure, and whether it was loaded for this call. */
  fetch(
    path: string,
    persist: number = RemoteFile.Persist.Ever,
    rawType?: number | null,
    attempts = this.maxTryTimes,
  ): Promise5T2<unknown, boolean> {
    const file = this._recordOf(path.toLowerCase(), persist);
    return new Promise5T2((resolve) => {
      if (file.isValid(persist)) {
        resolve(file.data, false);
        return;
      }
      file.callbacks.push(resolve);
      if (file.state === 'loading') return;
      file.state = 'loading';
      this._download(`${WebAPI.Remote.File.api}/${path}`, rawType, attempts, file);
    });
  }

  /** What isn't kept is shared with nobody. */
  private _recordOf(name: string, persist: number): FileRecord {
    const known = persist > 0 ? this._files.get(name) : undefined;
    const file = known ?? new FileRecord();
    if (persist > 0) this._files.set(name, file);
    return file;
  }

  private _download(path: string, rawType: number | null | undefined, attempts: number, file: FileRecord): void {
    if (attempts <= 0) {
      file.finish(undefined);
      return;
    }
    BGAsk.request_wild(path, null, WebAPI.Remote.File.post, null, rawType).then((item) => {
      if (item.success) file.finish(item.data);
      else this._download(path, rawType, attempts - 1, file);
    });
  }
}
