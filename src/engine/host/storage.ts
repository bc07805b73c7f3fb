/** What keeps values by name, and may throw instead. */
export interface Backing<Value> {
  getItem(key: string): Value | null;
  setItem(key: string, value: Value): void;
  removeItem(key: string): void;
  clear(): void;
}

/** What a browser's own store offers; a host with another one puts it in `deviceStore.backing`. */
export type TextStore = Backing<string>;

function browserStore(): TextStore | null {
  try {
    return globalThis.localStorage ?? null;
  } catch {
    // Browsers that block a page's data throw at the mere mention of its store.
    return null;
  }
}

/**
 * The device's values by name, at once and without ever throwing. What the device can't keep (it is full, blocked, or there
 * is none) is kept for this run.
 */
export class DeviceStore<Value = string> {
  private _backing: Backing<Value> | null | undefined;
  private _unsaved = new Map<string, Value | null>();

  constructor(private readonly _open: () => Backing<Value> | null) {}

  get backing(): Backing<Value> | null {
    if (this._backing === undefined) this._backing = this._open();
    return this._backing;
  }

  set backing(store: Backing<Value> | null) {
    this._backing = store;
    this._unsaved.clear();
  }

  /** The value, or null when none is stored. */
  read(key: string): Value | null {
    const unsaved = this._unsaved.get(key);
    return unsaved === undefined ? (this._try((store) => store.getItem(key)) ?? null) : unsaved;
  }

  /** Answers whether the value will outlive this run. */
  write(key: string, value: Value): boolean {
    return this._change(key, value, (store) => store.setItem(key, value));
  }

  remove(key: string): void {
    this._change(key, null, (store) => store.removeItem(key));
  }

  private _change(key: string, value: Value | null, change: (store: Backing<Value>) => void): boolean {
    const isSaved = this._try((store) => {
      change(store);
      return true;
    });
    if (isSaved) this._unsaved.delete(key);
    else this._unsaved.set(key, value);
    return isSaved ?? false;
  }

  clear(): void {
    this._unsaved.clear();
    this._try((store) => store.clear());
  }

  private _try<T>(use: (store: Backing<Value>) => T): T | null {
    const store = this.backing;
    if (!store) return null;
    try {
      return use(store);
    } catch {
      return null;
    }
  }
}

export const deviceStore = new DeviceStore(browserStore);
