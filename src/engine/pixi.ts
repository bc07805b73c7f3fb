// The one door to pixi.js: in Node.js it wants a navigator before it is loaded.
import './host/globals';

export * from 'pixi.js';

/** Whether this host has a canvas; without one the tree lives and is not drawn. */
export function canDraw(): boolean {
  return typeof document !== 'undefined' || typeof OffscreenCanvas !== 'undefined';
}
