/*
 * Tests the loader and the clip through a package made in memory. Files are held back by replacing
 * two methods of the shared `loader`, so a test picks the order in which they arrive; clips are
 * driven by stepping `frameClock` by hand, in milliseconds.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { loader } from '../engine/load/Loader';
import { Texture, TextureSource } from '../engine/pixi';
import type { Drawing } from '../engine/tree/Drawing';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { Handler } from '../foundation/Handler';
import { frame, makePackage } from './fixture';
import { UIPackage } from './UIPackage';
import { UiLoader } from './UiLoader';

afterEach(() => vi.restoreAllMocks());

/** A loader whose files arrive when the test says so; they are 150 x 75 pixels, so 100 x 50 units. */
function holdFiles() {
  const arrived = new Map<string, Texture>();
  const waiting = new Map<string, Handler>();
  vi.spyOn(loader, 'getTexture').mockImplementation((url) => arrived.get(url) ?? null);
  vi.spyOn(loader, 'load').mockImplementation((url, done) => void waiting.set(url as string, done!));
  return (url: string) => {
    // The texture has to be in the map before the handler runs, because the handler asks
    // `getTexture` for it.
    arrived.set(url, new Texture({ source: new TextureSource({ width: 150, height: 75 }) }));
    waiting.get(url)?.run();
  };
}

const pack = makePackage([{ name: 'box', width: 40, height: 80 }], {
  pictures: { star: frame(30, 60) },
  clips: [{ name: 'clip', width: 10, height: 10, frames: ['star', 'star', 'star', 'star'], interval: 0.1, pause: 0.3 }],
});

describe('a loader', () => {
  it('shows the newest address, whatever arrives first', () => {
    const arrive = holdFiles();
    const picture = new UiLoader();
    picture.fit = 'size';
    let loaded = 0;
    picture.on(UiLoader.LOADED, null, () => {
      loaded += 1;
    });
    picture.url = 'old.png';
    picture.url = 'new.png';
    arrive('new.png');
    expect([picture.url, picture.width, picture.height, loaded]).toEqual(['new.png', 100, 50, 1]);
    picture.url = `ui://${pack.name}/star`;
    // A file that comes too late changes neither size nor count, but it is in the cache from now
    // on: asking for it again below shows it without another arrival.
    arrive('old.png');
    expect([picture.width, loaded]).toEqual([30, 2]);
    picture.url = 'old.png';
    expect([picture.width, loaded]).toEqual([100, 3]);
    picture.url = '';
    expect((picture.displayObject.view as Drawing).triangles.indices).toHaveLength(0);
  });

  it.each([
    ['none', [60, 40, 40, 80]],
    ['fit', [40, 0, 60, 120]],
    ['shrink', [60, 40, 40, 80]],
    ['stretch', [0, 0, 100, 120]],
    ['size', [0, 0, 40, 80]],
  ] as const)('fits a component in by "%s"', (fit, expected) => {
    const holder = new UiLoader();
    holder.setSize(100, 120);
    Object.assign(holder, { fit, align: 'right', valign: 'bottom', url: `ui://${pack.name}/box` });
    const { x, y, width, height, scaleX, scaleY } = holder.content!;
    // Scaled size, as seen in the frame. For "fit" the 40 x 80 box grows by min(100 / 40, 120 /
    // 80) = 1.5 to 60 x 120, and aligning right leaves 40 before it.
    expect([x, y, width * scaleX, height * scaleY].map(Math.round)).toEqual(expected);
  });
});

describe('a clip', () => {
  it('plays its rounds, rests where it should and tells it once', () => {
    const clip = UIPackage.createObject(pack.name, 'clip')!.asMovieClip!;
    const ends: number[] = [];
    clip.setPlaySettings(
      1,
      2,
      2,
      3,
      Handler.create(null, () => ends.push(clip.frame)),
    );
    const seen = [clip.frame];
    for (let i = 0; i < 12; i += 1) {
      frameClock.step(100);
      seen.push(clip.frame);
    }
    // Frame 1 stays 0.1 seconds and frame 2, the end of the round, 0.1 + 0.3, so a round takes
    // five steps. After two rounds the clip rests at 3, which the handler sees already. It is not
    // on the stage: the waiting handler keeps it moving.
    expect([seen, ends, clip.playing]).toEqual([[1, 2, 2, 2, 2, 1, 2, 2, 2, 2, 3, 3, 3], [3], false]);
  });

  it('rests while nobody sees it', () => {
    const clip = UIPackage.createObject(pack.name, 'clip')!.asMovieClip!;
    frameClock.step(150);
    expect(clip.frame).toBe(0);
    stage.addChild(clip.displayObject);
    // Of the 0.15 seconds frame 0 uses 0.1; time before the clip came on the stage doesn't count.
    frameClock.step(150);
    expect(clip.frame).toBe(1);
    clip.dispose();
  });
});
