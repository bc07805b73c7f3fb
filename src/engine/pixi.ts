// The one door to pixi.js: in Node.js it wants a navigator before it is loaded.
import './host/globals';

import { BrowserAdapter, DOMAdapter } from 'pixi.js';

export * from 'pixi.js';

/** Whether this host has a canvas; without one the tree lives and is not drawn. */
export function canDraw(): boolean {
  // A host without a page may have an empty object in its place, or canvases of its own.
  return (
    DOMAdapter.get() !== BrowserAdapter ||
    'createElement' in (globalThis.document ?? {}) ||
    typeof OffscreenCanvas !== 'undefined'
  );
}
