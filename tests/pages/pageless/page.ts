// The package of `npm run build` (build/wx) as a host without a page runs it: in a worker, which has none. This page only
// shows the worker's canvas and hands it the touches. "?host=qq" and "tt" are other hosts.
import type { GroundTouch, TouchPhase } from '../../../src/platform/pageless/Ground';

export interface Beginning {
  canvas: OffscreenCanvas;
  window: { width: number; height: number; pixelRatio: number };
  folder: string;
  host: 'wx' | 'qq' | 'tt';
}

export interface Touching {
  phase: TouchPhase;
  touches: GroundTouch[];
}

const element = document.querySelector('canvas')!;
const worker = new Worker(new URL('./host.ts', import.meta.url), { type: 'module' });
const canvas = element.transferControlToOffscreen();
const { clientWidth: width, clientHeight: height } = element;
const wish = new URLSearchParams(location.search);
const folder = new URL(wish.get('folder') ?? '/build/wx/', location.href).href;
const host = (wish.get('host') ?? 'wx') as Beginning['host'];
const beginning: Beginning = { canvas, window: { width, height, pixelRatio: devicePixelRatio }, folder, host };
worker.postMessage(beginning, [canvas]);

const phases: [string, TouchPhase][] = [
  ['pointerdown', 'press'],
  ['pointermove', 'move'],
  ['pointerup', 'release'],
  ['pointercancel', 'cancel'],
];
for (const [type, phase] of phases) {
  element.addEventListener(type, (event) => {
    const { pointerId: id, offsetX: x, offsetY: y, buttons } = event as PointerEvent;
    // A finger that isn't there doesn't move.
    if (phase !== 'move' || buttons) worker.postMessage({ phase, touches: [{ id, x, y }] } satisfies Touching);
  });
}
