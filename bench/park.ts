import { engine } from '../src/engine/Engine';
import { VornPark } from '../src/park/VornPark';
import { frame, openPark } from './park/openPark';
import { Replay } from './park/Replay';

const frames = 40;
/** So many frames pass first: a player's browser has long compiled what runs in each of them. */
const warmUp = 1200;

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

const sum = (times: number[]) => times.reduce((all, time) => all + time, 0);

interface Times {
  own: number;
  bare: number;
  longest: number;
  sprites: number;
}

/**
 * Script time of the game's frames, and of a bare scene that shows the same pictures at the same places. `begin` sets in motion
 * what is to be measured. It happens twice: frames that are noted down are slower.
 */
function compare(begin: () => void): Times {
  begin();
  const own = Array.from({ length: frames }, () => timeOf(() => engine.step(frame)));
  begin();
  const replay = new Replay();
  for (let i = 0; i < frames; i += 1) {
    engine.step(frame);
    replay.record();
  }
  // The first picture of a scene is planned and not only drawn.
  replay.show(0);
  replay.draw();
  const bare = own.map((_, i) =>
    timeOf(() => {
      replay.show(i);
      replay.draw();
    }),
  );
  replay.root.destroy({ children: true });
  return { own: sum(own) / frames, bare: sum(bare) / frames, longest: Math.max(...own), sprites: replay.sprites };
}

let page = 0;
let isWarm = false;

function pass(count: number): void {
  for (let i = 0; i < count; i += 1) {
    engine.step(frame);
    finish();
  }
}

/** A full park at rest, and while the camera slides from page to page. */
export async function measure(): Promise<Record<string, number>> {
  await openPark();
  const park = VornPark.me;
  park.locateBuilding(page);
  // The page comes to life first.
  pass(isWarm ? 20 : warmUp);
  isWarm = true;
  const standing = compare(() => {});
  const sliding = compare(() => {
    page = (page + 1) % (park.buildingNum - 1);
    park.locateBuilding(page, false);
  });
  return {
    'sprites to be seen': standing.sprites,
    'ms a frame, standing': standing.own,
    'ms with a bare scene, standing': standing.bare,
    'times as long, standing': standing.own / standing.bare,
    'ms a frame, sliding': sliding.own,
    'ms with a bare scene, sliding': sliding.bare,
    'times as long, sliding': sliding.own / sliding.bare,
    'ms of the longest frame, sliding': sliding.longest,
  };
}

export const rounds = 12;
