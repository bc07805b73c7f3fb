import { EventDispatcher } from '../../foundation/EventDispatcher';
import type { Handler } from '../../foundation/Handler';
import type { Texture } from '../pixi';

export type ResourceType = 'buffer' | 'text' | 'json' | 'image' | 'rig' | 'effect' | 'sound';
export interface ResourceEntry {
  url: string;
  type?: ResourceType;
}

/**
 * Fetches files: a few at a time, with retries, from a cache the second time. The answer always comes later, after failure
 * as after success; then the resource can be read by its address, or there is none.
 */
export declare class Loader extends EventDispatcher {
  /** Files in flight at once. */
  maxLoader: number;
  /** Further tries for a file that fails. */
  retryNum: number;
  /** Milliseconds between tries. */
  retryDelay: number;
  /** Where relative addresses start. */
  basePath: string;
  rootPath: string;
  /** From the address that the game uses to the real one, and back; asked at every request. */
  mapUrl: ((url: string) => string) | null;
  unmapUrl: ((url: string) => string) | null;

  /** Loads one address (answer: content or null) or a list (answer: whether every entry came). */
  load(url: string | ResourceEntry[], done?: Handler | null, type?: ResourceType): void;
  /** A loaded resource: ArrayBuffer, text, parsed JSON, texture, or what the type makes of it. */
  // biome-ignore lint/suspicious/noExplicitAny: what it is depends on the type that was asked for
  getRes(url: string): any;
  getTexture(url: string): Texture | null;
  /** Drops a resource and frees its graphics memory. */
  clearRes(url: string): void;
  /** The absolute address of a path, after mapping. */
  formatUrl(url: string): string;
}

export declare const loader: Loader;
