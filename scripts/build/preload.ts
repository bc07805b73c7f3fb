import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import type { Plugin } from 'vite';
import type { AtlasEntry } from '../../world/build/packages';
import type { FontTable } from '../../world/format/font';

/** Whoever stands at the gate, and the guide who greets a new player. */
const park = [
  'img/lobby_1.png',
  'img/lobby_3.png',
  'rig/seller.json',
  'rig/visitors.png',
  'rig/guide.json',
  'rig/guide.png',
];

/** When the line breaks while the program comes, or a new version has just taken its place, nothing else could begin anew. */
const loadAgain = `addEventListener('error', ({ target }) => {
  if (target.tagName === 'SCRIPT') setTimeout(() => location.reload(), 3000);
}, true);`;

/** Most lines stay free for what the game itself asks for. */
const atOnce = 2;

/**
 * Has the browser fetch what every visit needs as soon as the program has come, and not one after the other when the game asks
 * for it: far from the server that is most of the wait. Beside the program it would only keep that waiting.
 */
export function preload(world: string): Plugin {
  const handler = (_: string, { chunk }: { chunk?: { fileName: string } }) => [
    { tag: 'script', children: loadAgain },
    { tag: 'script', children: scriptFor(world) },
    {
      tag: 'link',
      attrs: { rel: 'modulepreload', crossorigin: true, href: `./${chunk!.fileName}`, onload: 'fetchNeeded()' },
    },
  ];
  return { name: 'preload', transformIndexHtml: { order: 'post', handler } };
}

/** A preload of anything but a font would fail whoever asks for the file before it is there; the browser's cache doesn't. */
function scriptFor(world: string): string {
  const { fonts, files } = neededFrom(world);
  return `function fetchNeeded() {
  const files = ${JSON.stringify(files)};
  const fetchNext = () => files.length && fetch(files.shift()).then((reply) => reply.blob()).then(fetchNext, fetchNext);
  for (const href of ${JSON.stringify(fonts)}) {
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'font', crossOrigin: '', href }));
  }
  for (let line = 0; line < ${atOnce}; line += 1) fetchNext();
}`;
}

/** Addresses in the order in which the game asks for them. */
function neededFrom(world: string): { fonts: string[]; files: string[] } {
  const read = (file: string) => readFileSync(join(world, file));
  const unpack = (file: string) => String(inflateSync(read(file)));
  const { files } = JSON.parse(String(read('fonts/widths.json'))) as FontTable;
  const fonts = files.filter(({ range }) => !range).map(({ file }) => file);
  const list = `${JSON.parse(String(read('versions.json'))).Resource}.zip`;
  const versions = new Map(
    unpack(list)
      .split('\n')
      .map((line) => line.split(/:(.*)/s) as [string, string]),
  );
  const pictures: AtlasEntry[] = JSON.parse(unpack('config.zip')).PackageLoadCfg.gameUI.resources;
  const screens = pictures.filter(({ size }) => !size).map(({ url }) => url);
  return { fonts, files: [list, ...['config.zip', ...screens, ...park].map((file) => versions.get(file) ?? file)] };
}
