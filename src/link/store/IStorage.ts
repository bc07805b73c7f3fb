/** How urgent a write is. Every store accepts it and none acts on it: the next upload takes all changes along. */
export const SaveStrategy = { Auto: 0, Immediately: 1 } as const;
export type SaveStrategy = (typeof SaveStrategy)[keyof typeof SaveStrategy];

/** What all five stores of the game offer. Values are JSON values. */
export interface IStorage {
  /** The store holds its data and may be read and written. */
  readonly prepared: boolean;
  setValue(key: string, value: unknown, strategy?: SaveStrategy): void;
  /** The stored value, or `def` when the store holds nothing under the key. */
  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T;
  clear(): void;
}
