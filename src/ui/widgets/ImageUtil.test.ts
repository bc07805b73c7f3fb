/*
 * Runs `ImageUtil.drawTo` without a real canvas or network. The loader hands on the address itself
 * as the file, and decoding makes a picture with that address as its resource, so the pen's calls
 * tell which picture was drawn, where and in what order. All fakes answer at once, which is why
 * results can be read right after each call.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { pictures } from '../../engine/host/pictures';
import { loader } from '../../engine/load/Loader';
import { DOMAdapter } from '../../engine/pixi';
import { ImageDrawInfo, ImageUtil, TextDrawInfo } from './ImageUtil';

const pen = { drawImage: vi.fn(), fillText: vi.fn(), measureText: () => ({ width: 200 }) };
const toTempFilePathSync = vi.fn(() => 'tmp/card.jpg');
const done = vi.fn();
/**
 * Read anew at each `createCanvas`, so a test can put in another canvas midway.
 */
let canvas: object;

/** Pictures that exist, 400 x 300 each. */
const picture = (url: string) => ({ width: 400, height: 300, resource: url });

beforeEach(() => {
  vi.clearAllMocks();
  canvas = { getContext: () => pen, toTempFilePathSync };
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(DOMAdapter, 'get').mockReturnValue({ createCanvas: () => canvas } as never);
  vi.spyOn(loader, 'load').mockImplementation((url, handler) => {
    handler!.runWith([url === 'missing' ? null : url]);
  });
  vi.spyOn(pictures, 'decode').mockImplementation((file, answer) => answer(picture(String(file)) as never));
});

afterEach(() => vi.restoreAllMocks());

const text = Object.assign(new TextDrawInfo(), { text: '我的乐园', x: 360, y: 50 });
const icon = (url: string) => Object.assign(new ImageDrawInfo(), { url, x: 300, y: 200 });

it('draws the icon in its own size, the picture over it, and the text about its point', () => {
  ImageUtil.drawTo('card', text, icon('head'), null, done);
  // The icon's centre of 300, 200 less half of 400 x 300 gives 100, 50; the text, 200 wide, begins
  // at 360 - 100 = 260.
  expect(pen.drawImage.mock.calls).toEqual([
    ['head', 100, 50, 400, 300],
    ['card', 0, 0, 400, 300],
  ]);
  expect(pen.fillText.mock.calls).toEqual([['我的乐园', 260, 50]]);
  expect(pen).toMatchObject({ font: 'bold 25px Arial', fillStyle: 'red', textBaseline: 'middle' });
  expect(toTempFilePathSync).toHaveBeenCalledWith(
    expect.objectContaining({ width: 400, destHeight: 300, fileType: 'jpg' }),
  );
  expect(done.mock.calls).toEqual([['tmp/card.jpg']]);
});

it('does without what is missing', () => {
  ImageUtil.drawTo('card', null, icon('missing'), null, done);
  ImageUtil.drawTo('missing', text, null, null, done);
  canvas = { getContext: () => pen };
  ImageUtil.drawTo('card', text, null, null, done);
  // A missing icon still yields a file, while a missing picture or a canvas that writes no files
  // yields the source's address.
  expect(done.mock.calls).toEqual([['tmp/card.jpg'], ['missing'], ['card']]);
  ImageUtil.drawTo('card', text, null, null);
  // Two loads for the first call and one each for the next two; without a listener nothing is
  // loaded.
  expect(loader.load).toHaveBeenCalledTimes(4);
});
