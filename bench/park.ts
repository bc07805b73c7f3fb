import { engine } from '../src/engine/Engine';
import { VornPark } from '../src/park/VornPark';
import { frame, openPark, settle } from './park/openPark';
import { Replay } from './park/Replay';

/** A slide takes 18 frames; the others show what follows it. */
const frames = 40;
const pages = 6;
const ways = 9;
/** So many frames pass first: a player's browser has long compiled what runs in each of them. */
const warmUp = 1200;

/** What a page shows while the camera rests, and while it slides on; `game` and `bare` hold the times of each frame. */
interface Scenery {
  replay: Replay;
  game: number[][];
  bare: number[][];
}

const makeScenery = (): Scenery => ({ replay: new Replay(), game: [], bare: [] });
const standing: Scenery[] = [];
const sliding: Scenery[] = [];

/** Waits until the picture is finished, so that no frame pays for the drawing of the one before. */
function finish(): void {
  engine.renderer?.gl.readPixels(0, 0, 1, 1, 0x1908, 0x1401, new Uint8Array(4));
}

function timeOf(work: () => void): number {
  finish();
  const start = performance.now();
  work();
  return performance.now() - start;
}

function pass(count: number): void {
  for (let i = 0; i < count; i += 1) {
    engine.step(frame);
    if (i % 8 === 0) finish();
  }
}

const timesOf = (work: (index: number) => void) => Array.from({ length: frames }, (_, i) => timeOf(() => work(i)));

/** Frames of the game, then the same pictures at the same places in a bare scene. */
function compare({ replay, game, bare }: Scenery, begin: () => void): void {
  // A slide costs from its first touch on.
  const first = timeOf(begin);
  const times = timesOf(() => engine.step(frame));
  times[0] += first;
  game.push(times);
  // The first picture of a scene is planned and not only drawn.
  replay.show(0);
  replay.draw();
  bare.push(
    timesOf((i) => {
      replay.show(i);
      replay.draw();
    }),
  );
}

function record({ replay }: Scenery): void {
  for (let i = 0; i < frames; i += 1) {
    engine.step(frame);
    replay.record();
  }
}

/** From page to page, with a rest on each. */
async function walk(visit: (page: number, slideOn: () => void) => void): Promise<void> {
  VornPark.me.locateBuilding(0);
  pass(frames);
  for (let page = 0; page < pages; page += 1) {
    visit(page, () => VornPark.me.locateBuilding(page + 1, false));
    pass(frames);
    await settle();
  }
}

async function open(): Promise<void> {
  await openPark();
  pass(warmUp);
  await walk((_, slideOn) => {
    slideOn();
    pass(frames);
  });
  await walk((page, slideOn) => {
    record((standing[page] = makeScenery()));
    slideOn();
    record((sliding[page] = makeScenery()));
  });
}

const mean = (values: number[]) => values.reduce((all, value) => all + value, 0) / values.length;

/** Each frame as it was on quiet ways: a machine with other work to do only ever adds to its time. */
function quiet(rounds: number[][]): number[] {
  return rounds[0].map((_, i) => rounds.map((round) => round[i]).sort((a, b) => a - b)[ways >> 2]);
}

function sum(name: string, all: Scenery[]): Record<string, number> {
  const game = all.map((one) => quiet(one.game));
  const bare = mean(all.flatMap((one) => quiet(one.bare)));
  return {
    [`ms a frame, ${name}`]: mean(game.flat()),
    [`ms with a bare scene, ${name}`]: bare,
    [`times as long, ${name}`]: mean(game.flat()) / bare,
    [`ms of the longest frame, ${name}`]: mean(game.map((times) => Math.max(...times))),
  };
}

/** A full park at rest, and while the camera slides from page to page. The first round opens it. */
export async function measure(): Promise<Record<string, number>> {
  if (!standing.length) {
    await open();
    return {};
  }
  for (let way = 0; way < ways; way += 1) {
    await walk((page, slideOn) => {
      compare(standing[page], () => {});
      compare(sliding[page], slideOn);
    });
  }
  return { ...sum('standing', standing), ...sum('sliding', sliding) };
}

export const rounds = 1;
