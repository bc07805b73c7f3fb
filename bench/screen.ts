import { engine } from '../src/engine/Engine';
import { stage } from '../src/engine/tree/Stage';
import { UIPackage } from '../src/kit/UIPackage';
import { UiRoot } from '../src/kit/UiRoot';
import type { ChildDef } from '../world/format/screen';

export const rounds = 1;

const objects = Array.from({ length: 200 }, (_, i): ChildDef => {
  const place = { name: `child${i}`, x: (i % 10) * 72, y: Math.floor(i / 10) * 60, width: 70, height: 50 };
  return i % 2
    ? { type: 'graph', shape: 'rect', fill: '#FFB52E', ...place }
    : { type: 'text', text: `${i}`, size: 22, colour: '#4A2A38', ...place };
});

function openAndClose(times: number): void {
  for (let i = 0; i < times; i += 1) {
    const screen = UIPackage.createObject('Bench', 'screen');
    if (!screen) throw new Error('The screen can not be made.');
    UiRoot.inst.addChild(screen);
    engine.step(16);
    screen.dispose();
    engine.step(16);
  }
}

const realNow = performance.now.bind(performance);
let ahead = 0;
performance.now = () => realNow() + ahead;

/** Bytes in use after everything that nobody holds has gone. pixi clears up every half minute: two minutes pass at once. */
async function memory(): Promise<number> {
  const page = globalThis as unknown as { gc(): void; performance: { memory: { usedJSHeapSize: number } } };
  for (let turn = 0; turn < 5; turn += 1) {
    ahead += 120_000;
    engine.render();
    page.gc();
    await new Promise((done) => setTimeout(done, 50));
  }
  return page.performance.memory.usedJSHeapSize;
}

/** What a screen of 200 objects leaves behind when it is opened and closed 500 times. */
export async function measure(): Promise<Record<string, number>> {
  if (!engine.renderer) {
    await engine.start({ canvas: document.querySelector('canvas'), running: false });
    stage.addChild(UiRoot.inst.displayObject);
    const screen = { name: 'screen', width: 720, height: 1280, children: objects };
    UIPackage.addFile({ name: 'Bench', components: [screen], clips: [], atlases: [], pictures: {} });
  }
  openAndClose(50);
  const early = await memory();
  openAndClose(450);
  const late = await memory();
  return { 'MB after 50 times': early / 2 ** 20, 'MB after 500 times': late / 2 ** 20, 'times as much': late / early };
}
