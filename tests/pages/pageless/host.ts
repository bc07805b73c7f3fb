// A host without a page, in a worker: its object is the stand-in that a developer's page has, too.
import { frameClock } from '../../../src/foundation/FrameClock';
import { newLoginCode } from '../../../src/platform/browser/loginCode';
import { Script } from '../../../src/platform/standins/Director';
import { StandinHost } from '../../../src/platform/standins/StandinHost';
import { StandinToutiao } from '../../../src/platform/standins/StandinToutiao';
import type { Beginning, Touching } from './page';
import { runBare } from './runBare';
import { WorkerGround } from './WorkerGround';

let ground: WorkerGround | null = null;
let host: StandinHost;

self.onmessage = ({ data }: MessageEvent<Beginning | Touching>) => {
  if ('canvas' in data) {
    void begin(data);
    return;
  }
  ground?.touch(data.phase, data.touches);
  if (data.phase !== 'release') return;
  host.event('touchEnd', { changedTouches: data.touches.map(({ x, y }) => ({ clientX: x, clientY: y })) });
};

async function begin(beginning: Beginning): Promise<void> {
  const { width, height } = beginning.window;
  const device = { windowWidth: width, windowHeight: height, screenWidth: width, screenHeight: height };
  ground = new WorkerGround(beginning);
  const Host = beginning.host === 'tt' ? StandinToutiao : StandinHost;
  host = new Host(beginning.host, new Script(), { device, code: newLoginCode() });
  // The host has a clock of its own.
  setInterval(() => frameClock.step(20), 20);
  const script = await (await fetch(`${beginning.folder}park.js`)).text();
  // Tests reach the game's own world by this name.
  Object.assign(globalThis, { game: runBare(script, { wx: host, [beginning.host]: host, ground }) });
}
