// A host without a page, in a worker: below the game a strict one, and for the rest the stand-in that a developer's page has, too.
import { frameClock } from '../../../src/foundation/FrameClock';
import { newLoginCode } from '../../../src/platform/browser/loginCode';
import { Script } from '../../../src/platform/standins/Director';
import { StandinHost } from '../../../src/platform/standins/StandinHost';
import { StandinToutiao } from '../../../src/platform/standins/StandinToutiao';
import type { Beginning, Touching } from './page';
import { packageRunner } from './runPackage';
import { strictHost } from './strictHost';

let tell: ReturnType<typeof strictHost>['tell'];

self.onmessage = ({ data }: MessageEvent<Beginning | Touching>) => {
  if ('canvas' in data) begin(data);
  else tell(data.phase, { changedTouches: data.touches });
};

function begin(beginning: Beginning): void {
  for (const [owner, names] of newer) for (const name of names) Reflect.deleteProperty(owner, name);
  const { width, height } = beginning.window;
  const device = { windowWidth: width, windowHeight: height, screenWidth: width, screenHeight: height };
  const Host = beginning.host === 'tt' ? StandinToutiao : StandinHost;
  const host = new Host(beginning.host, new Script(), { device, code: newLoginCode() });
  // The host has a clock of its own.
  setInterval(() => frameClock.step(20), 20);
  const strict = strictHost(beginning);
  tell = strict.tell;
  const run = packageRunner(strict.readScript, {
    [beginning.host]: Object.assign(host, strict.functions),
    // Some hosts count in microseconds.
    requestAnimationFrame: (draw: (time: number) => void) => requestAnimationFrame((time) => draw(time * 1000)),
    ...Object.fromEntries(timers.map((name) => [name, self[name].bind(self)])),
    // What all scripts of a package share. Tests reach the game through it, and its host.
    GameGlobal: Object.assign(self, { host }),
    ...(beginning.host !== 'tt' && { Proxy }),
  });
  strict.runWith(run);
  run('game.js');
}

/** Of the language's own objects, what phones of some years ago lack. */
const newer: [object, string[]][] = [
  [Object, ['hasOwn']],
  [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toSorted', 'toReversed', 'toSpliced', 'with']],
  [String.prototype, ['at']],
];

const timers = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const;
