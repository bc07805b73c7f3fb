import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { type HttpEnd, type HttpRequest, network } from '../host/network';
import { Texture } from '../pixi';
import { Loader } from './Loader';

/** The smallest head of a PNG file that tells its size. */
function png(width: number, height: number): ArrayBuffer {
  const view = new DataView(new ArrayBuffer(32));
  view.setUint32(0, 0x89504e47);
  view.setUint32(16, width);
  view.setUint32(20, height);
  return view.buffer;
}

const send = network.send;
let files: Record<string, unknown>;
/** Requests that the loader has sent and nobody has answered. */
let open: { url: string; answer: () => void }[];
let asked: string[];
let loader: Loader;

function answerFrom({ url }: HttpRequest, done: (end: HttpEnd) => void): () => void {
  asked.push(url);
  const answer = () => done({ how: 'load', status: url in files ? 200 : 404, statusText: '', data: files[url] });
  open.push({ url, answer });
  return () => {};
}

/** Answers requests and steps frames until nothing moves any more. */
async function settle(): Promise<void> {
  for (let quiet = 0; quiet < 3; quiet += 1) {
    for (const { answer } of open.splice(0)) {
      quiet = 0;
      answer();
    }
    frameClock.step(16);
    await Promise.resolve();
  }
}

const hear = (heard: unknown) => Handler.create(null, heard as () => void);

beforeEach(() => {
  files = {};
  open = [];
  asked = [];
  network.send = answerFrom;
  loader = new Loader();
  for (const channel of ['warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
});

afterEach(() => {
  network.send = send;
  vi.restoreAllMocks();
});

it('answers later, also from the cache, and asks the network once', async () => {
  files['a.json'] = [1, 2];
  const heard = vi.fn();
  loader.load('a.json', hear(heard));
  loader.load('a.json', hear(heard));
  await settle();
  loader.load('a.json', hear(heard));
  expect(heard).toHaveBeenCalledTimes(2);
  await settle();
  expect(heard.mock.calls).toEqual([[[1, 2]], [[1, 2]], [[1, 2]]]);
  expect(asked).toEqual(['a.json']);
});

it('retries as often as it is told, says so, and tries again when it is next asked', async () => {
  loader.retryNum = 2;
  loader.retryDelay = 100;
  const heard = vi.fn();
  const failed = vi.fn();
  loader.on('error', null, failed);
  loader.load('a.txt', hear(heard));
  open.pop()!.answer();
  frameClock.step(99);
  expect(asked).toHaveLength(1);
  frameClock.step(1);
  open.pop()!.answer();
  frameClock.step(100);
  open.pop()!.answer();
  expect(vi.mocked(console.warn).mock.calls).toEqual([
    ['[warn]Retry to load:', 'a.txt'],
    ['[warn]Retry to load:', 'a.txt'],
    ['[error]Failed to load:', 'a.txt'],
  ]);
  expect(console.error).toHaveBeenCalledExactlyOnceWith('[G_ERR]', 'loader.failed2', 'a.txt');
  expect(failed).toHaveBeenCalledExactlyOnceWith('a.txt');
  expect(heard).toHaveBeenCalledExactlyOnceWith(null);
  expect(loader.getRes('a.txt')).toBeNull();

  files['a.txt'] = 'here';
  loader.load('a.txt', hear(heard));
  await settle();
  expect(heard).toHaveBeenLastCalledWith('here');
});

it('fails a list for a missing or empty entry and names the culprits', async () => {
  loader.retryNum = 0;
  files = { 'b.txt': 'b', 'empty.txt': '' };
  const heard = vi.fn();
  loader.load([{ url: 'b.txt' }], hear(heard));
  loader.load([], hear(heard));
  expect(heard).not.toHaveBeenCalled();
  await settle();
  loader.load([{ url: 'gone.txt' }, { url: 'empty.txt' }, { url: 'b.txt' }], hear(heard));
  await settle();
  expect(heard.mock.calls).toEqual([[true], [true], [false]]);
  expect(console.error).toHaveBeenLastCalledWith('[G_ERR]', 'load.failed', 'gone.txt', 'empty.txt');
});

it('keeps to its number of files in flight, also after a handler that throws', async () => {
  loader.maxLoader = 2;
  const broken = () => {
    throw new Error('handler');
  };
  for (const name of ['a', 'b', 'c', 'd', 'e']) {
    files[`${name}.txt`] = name;
    loader.load(`${name}.txt`, hear(broken));
  }
  expect(asked).toHaveLength(2);
  open.shift()!.answer();
  expect(asked).toHaveLength(3);
  await settle();
  expect(loader.getRes('e.txt')).toBe('e');
  expect(console.error).toHaveBeenCalledWith('[G_ERR]', 'loader', expect.stringContaining('handler'));
});

it('sends one file a frame while it is gentle', () => {
  loader.isGentle = true;
  loader.maxLoader = 2;
  for (const name of ['a', 'b', 'c']) loader.load(`${name}.txt`);
  const sent = [1, 2, 3].map(() => {
    frameClock.step(16);
    return asked.length;
  });
  expect(sent).toEqual([1, 2, 2]);
  open[0].answer();
  expect(asked).toHaveLength(2);
  frameClock.step(16);
  expect(asked).toHaveLength(3);
});

it('brings rigs with the atlas that they share, even one file at a time', async () => {
  loader.maxLoader = 1;
  files = { 'rig/a.json': { atlas: 'all.png' }, 'rig/b.json': { atlas: 'all.png' }, 'rig/all.png': png(64, 32) };
  const heard = vi.fn();
  loader.load('rig/a', hear(heard), 'rig');
  loader.load('rig/b', hear(heard), 'rig');
  loader.load('rig/none', hear(heard), 'rig');
  await settle();
  const [a, b] = [loader.getRes('rig/a'), loader.getRes('rig/b')];
  expect(a.texture).toBeInstanceOf(Texture);
  expect([a.texture.width, a.texture.height]).toEqual([64, 32]);
  expect(b.texture).toBe(a.texture);
  expect(heard).toHaveBeenCalledTimes(3);
  expect(heard).toHaveBeenLastCalledWith(null);

  loader.clearRes('rig/all.png');
  expect(a.texture.destroyed).toBe(true);
  expect(loader.getTexture('rig/all.png')).toBeNull();
});

it.each([
  ['http://host/cdn', 'UI/x', 'http://host/cdn/UI/x'],
  ['http://host/cdn/', 'UI/x', 'http://host/cdn/UI/x'],
  ['http://host/cdn', '/UI/x', 'http://root/UI/x'],
  ['http://host/cdn', 'https://else/x', 'https://else/x'],
  ['', 'UI/x', 'UI/x'],
])('joins "%s" and "%s"', (base, path, whole) => {
  loader.basePath = base;
  loader.rootPath = 'http://root/';
  expect(loader.formatUrl(path)).toBe(whole);
});

it('asks for the real address and keeps the file under the name that the game uses', async () => {
  files['res/0F.txt'] = 'text';
  loader.mapUrl = (url) => (url === 'a.txt' ? 'res/0F.txt' : url);
  loader.unmapUrl = (url) => (url === 'res/0F.txt' ? 'a.txt' : url);
  loader.load('a.txt');
  loader.load('res/0F.txt');
  await settle();
  expect(asked).toEqual(['res/0F.txt']);
  expect(loader.getRes('a.txt')).toBe('text');
});

it('tells when all pictures of the game are there, and waits neither for music nor for ever', async () => {
  const there = vi.fn();
  files['figure.json'] = { atlas: 'figure.png' };
  files['figure.png'] = png(8, 8);
  loader.load('music.mp3');
  loader.load('https://elsewhere/face.png');
  const [music, face] = open.splice(0);
  loader.load('figure', null, 'rig');
  loader.awaitPictures(1000, there);
  frameClock.step(16);
  open.shift()!.answer();
  frameClock.step(16);
  expect(there).not.toHaveBeenCalled();
  await settle();
  expect(there).toHaveBeenCalledOnce();
  loader.load('late.png');
  loader.awaitPictures(1000, there);
  frameClock.step(999);
  expect(there).toHaveBeenCalledOnce();
  frameClock.step(1);
  expect(there).toHaveBeenCalledTimes(2);
  for (const { answer } of [music, face]) answer();
});
