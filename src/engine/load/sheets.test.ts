import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { type HttpEnd, network } from '../host/network';
import { pictures } from '../host/pictures';
import { Container, Sprite, Texture, TextureSource, updateRenderGroupTransforms } from '../pixi';
import { Loader } from './Loader';
import { sheets } from './sheets';

let asked: string[];
/** Ends the request for a file. */
let answer: (name: string, status?: number) => void;
/** Files that are being read, and how to end that. */
let reading: Map<string, () => void>;

beforeEach(() => {
  asked = [];
  reading = new Map();
  const lines = new Map<string, (end: HttpEnd) => void>();
  vi.spyOn(network, 'send').mockImplementation(({ url }, done) => {
    asked.push(url.at(-1)!);
    lines.set(url.at(-1)!, done);
    return () => {};
  });
  answer = (name, status = 200) => {
    lines.get(name)!({ how: 'load', status, statusText: '', data: name });
    frameClock.step(16);
  };
  vi.spyOn(pictures, 'decode').mockImplementation((file, done) => {
    reading.set(String(file), () => done(new TextureSource({ resource: file })));
  });
  for (const channel of ['warn', 'error'] as const) vi.spyOn(console, channel).mockReturnValue();
});
afterEach(() => vi.restoreAllMocks());

function load(names: string): TextureSource[] {
  const loader = new Loader();
  loader.retryNum = 0;
  const went = vi.fn();
  const list = [...names].map((url) => ({ url, type: 'image' as const, size: [8, 4] as [number, number] }));
  loader.load(list, Handler.create(null, went));
  frameClock.step(16);
  expect(went).toHaveBeenCalledExactlyOnceWith(true);
  return [...names].map((url) => loader.getTexture(url)!.source);
}

/** Asks before a picture, which is drawn if it may be. */
function isDrawn(stage: Container): boolean {
  const isReady = sheets.areReady(stage);
  if (isReady) {
    updateRenderGroupTransforms(stage.renderGroup, true);
    for (const group of [stage.renderGroup, ...stage.renderGroup.renderGroupChildren]) group.structureDidChange = false;
  }
  return isReady;
}

it('goes on with empty sheets, fetches what is shown before the others, and asks again for what does not come', () => {
  const all = load('abcd');
  expect(asked).toEqual([]);
  expect(all.map(({ width, height }) => [width, height])).toEqual(all.map(() => [8, 4]));

  const shown = new Sprite(new Texture({ source: all[3] }));
  sheets.need(all[3]);
  sheets.fetchAll();
  expect([asked.join(''), sheets.missingIn(shown)]).toEqual(['dab', 1]);
  answer('d', 404);
  expect(sheets.missingIn(shown)).toBe(1);
  frameClock.step(3000);
  answer('d');
  expect([asked.join(''), sheets.missingIn(shown)]).toEqual(['dabd', 0]);
  for (const name of 'abc') answer(name);
  expect(sheets.areComplete).toBe(true);
  // Nobody needs the others yet.
  expect([...reading.keys()]).toEqual(['d']);
  for (const sheet of all) sheet.destroy();
});

it('holds the picture while a sheet is read that comes to the stage, and frees the card when nobody has shown it for a while', () => {
  const bringUp = vi.spyOn(pictures, 'bringUp');
  const [sheet] = load('a');
  const freed = vi.fn();
  sheet.on('unload', freed);
  sheets.fetchAll();
  answer('a');
  const stage = new Container({ isRenderGroup: true });
  expect(isDrawn(stage)).toBe(true);

  // Shown, hidden for long and shown again: each time the first picture waits for it.
  const shown = new Container({ isRenderGroup: true });
  shown.addChild(new Sprite(new Texture({ source: sheet })));
  for (const round of [1, 2]) {
    stage.addChild(shown);
    expect(isDrawn(stage)).toBe(false);
    reading.get('a')!();
    expect([isDrawn(stage), bringUp.mock.calls.length]).toEqual([true, round]);
    frameClock.step(60_000);
    expect([isDrawn(stage), freed.mock.calls.length]).toEqual([true, round - 1]);
    shown.removeFromParent();
    frameClock.step(60_000);
    expect([isDrawn(stage), freed.mock.calls.length]).toEqual([true, round]);
  }

  // A page that is near stays ready; the card may lose it all the same.
  const page = new Container();
  page.addChild(new Sprite(new Texture({ source: sheet })));
  sheets.keepReady(page);
  reading.get('a')!();
  frameClock.step(60_000);
  expect([isDrawn(stage), freed.mock.calls.length]).toEqual([true, 2]);
  stage.addChild(page);
  expect(isDrawn(stage)).toBe(true);
  sheets.forgetCard();
  const answers = Array.from({ length: 31 }, () => isDrawn(stage));
  // Better a hole than a game that stands still.
  expect([answers.indexOf(true), answers.length - 1]).toEqual([30, 30]);
  sheets.letGo(page);
});

it('goes on with the picture while something is read that is kept out of it', () => {
  const [sheet] = load('a');
  sheets.fetchAll();
  answer('a');
  const stage = new Container();
  const screen = stage.addChild(new Container({ renderable: false }));
  screen.addChild(new Sprite(new Texture({ source: sheet })));
  expect([sheets.areReady(stage), sheets.areHereFor(screen)]).toEqual([true, false]);
  reading.get('a')!();
  expect(sheets.areHereFor(screen)).toBe(true);
  sheet.destroy();
});

it('frees the card at once of what came there too late', () => {
  const [sheet] = load('a');
  const stage = new Container();
  stage.addChild(new Sprite(new Texture({ source: sheet })));
  let arrive = () => {};
  vi.spyOn(pictures, 'bringUp').mockImplementation((_, done) => {
    arrive = done;
  });
  sheets.areReady(stage);
  answer('a');
  reading.get('a')!();
  const freed = vi.fn();
  sheet.on('unload', freed);
  sheets.forgetCard();
  expect(freed).not.toHaveBeenCalled();
  arrive();
  expect(freed).toHaveBeenCalledOnce();
  sheet.destroy();
});
