// A package of `npm run build` as its host runs it: in a worker, which has no page. This one only shows the worker's canvas and
// hands it the touches. "?host=qq" and "tt" are other hosts than WeChat.
import type { HostTouch } from '../../../src/platform/pageless/start/GroundHost';

export interface Beginning {
  canvas: OffscreenCanvas;
  window: { width: number; height: number; pixelRatio: number };
  folder: string;
  host: 'wx' | 'qq' | 'tt';
}

export interface Touching {
  phase: string;
  touches: HostTouch[];
}

const element = document.querySelector('canvas')!;
const worker = new Worker(new URL('./host.ts', import.meta.url), { type: 'module' });
const canvas = element.transferControlToOffscreen();
const { clientWidth: width, clientHeight: height } = element;
const wish = new URLSearchParams(location.search);
const host = (wish.get('host') ?? 'wx') as Beginning['host'];
const folder = new URL(`${wish.get('folder') ?? '/build'}/${host}/`, location.href).href;
const beginning: Beginning = { canvas, window: { width, height, pixelRatio: devicePixelRatio }, folder, host };
worker.postMessage(beginning, [canvas]);

const phases = {
  pointerdown: 'TouchStart',
  pointermove: 'TouchMove',
  pointerup: 'TouchEnd',
  pointercancel: 'TouchCancel',
};
for (const [type, phase] of Object.entries(phases)) {
  element.addEventListener(type, (event) => {
    const { pointerId: identifier, offsetX, offsetY, buttons } = event as PointerEvent;
    // Some hosts name the place like this, others by the screen.
    const place = host === 'tt' ? { screenX: offsetX, screenY: offsetY } : { clientX: offsetX, clientY: offsetY };
    // A finger that isn't there doesn't move.
    if (phase !== 'TouchMove' || buttons) {
      worker.postMessage({ phase, touches: [{ identifier, ...place }] } satisfies Touching);
    }
  });
}
