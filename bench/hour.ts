import { engine } from '../src/engine/Engine';
import { pass } from '../src/hand/pass';
import { VornPark } from '../src/park/VornPark';
import { frame, openPark } from './park/openPark';

const hour = 3600;

/** Bytes in use after everything that nobody holds has gone. */
async function memory(): Promise<number> {
  const page = globalThis as unknown as { gc(): void; performance: { memory: { usedJSHeapSize: number } } };
  for (let turn = 0; turn < 5; turn += 1) {
    page.gc();
    await new Promise((done) => setTimeout(done, 50));
  }
  return page.performance.memory.usedJSHeapSize;
}

/** Once through the park, as a player does who collects. */
function walk(): void {
  for (let page = 0; page < VornPark.me.buildingNum; page += 1) {
    VornPark.me.locateBuilding(page, false);
    for (let i = 0; i < 30; i += 1) engine.step(frame);
  }
}

/** What an hour in a full park leaves behind. The first round fills what is kept for later use. */
export async function measure(): Promise<Record<string, number>> {
  await openPark();
  walk();
  const early = await memory();
  await pass(hour);
  walk();
  const late = await memory();
  return { 'MB before': early / 2 ** 20, 'MB after an hour': late / 2 ** 20, 'times as much': late / early };
}

export const rounds = 1;
