/** What a browser's own store offers; a host with another one puts it in `deviceStore.backing`. */
export type TextStore = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>;

function browserStore(): TextStore | null {
  try {
    return globalThis.localStorage ?? null;
  } catch {
    // Browsers that block a page's data throw at the mere mention of its store.
    return null;
  }
}

/**
 * The device's texts by name, at once and without ever throwing. What the device can't keep (it is full, blocked, or there
 * is none) is kept for this run.
 */
export class DeviceStore {
  private _backing: TextStore | null | undefined;
  private _unsaved = new Map<string, string>();

  get backing(): TextStore | null {
    if (this._backing === undefined) this._backing = browserStore();
    return this._backing;
  }

  set backing(store: TextStore | null) {
    this._backing = store;
    this._unsaved.clear();
  }

  /** The text, or null when none is stored. */
  read(key: string): string | null {
    return this._unsaved.get(key) ?? this._try((store) => store.getItem(key)) ?? null;
  }

  /** Answers whether the text will outlive this run. */
  write(key: string, text: string): boolean {
    const saved = this._try((store) => {
      store.setItem(key, text);
      return true;
    });
    if (saved) this._unsaved.delete(key);
    else this._unsaved.set(key, text);
    return saved ?? false;
  }

  remove(key: string): void {
    this._unsaved.delete(key);
    this._try((store) => store.removeItem(key));
  }

  clear(): void {
    this._unsaved.clear();
    this._try((store) => store.clear());
  }

  private _try<T>(use: (store: TextStore) => T): T | null {
    const store = this.backing;
    if (!store) return null;
    try {
      return use(store);
    } catch {
      return null;
    }
  }
}

export const deviceStore = new DeviceStore();
