import type { GObject } from './GObject';

/** Keeps objects by the address they were made from. A kept object comes back as it was left. */
export declare class GObjectPool {
  getObject(address: string): GObject | null;
  returnObject(object: GObject): void;
  clear(): void;
}
