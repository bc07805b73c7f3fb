import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import sharp from 'sharp';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { PackageFile } from '../format/package';
import type { Picture } from '../format/picture';
import type { RigFile, RigSource } from '../format/rig';
import type { ChildDef, PackageDef } from '../format/screen';
import { Drawings } from './drawings';
import { makeRigs } from './figures';
import { Output } from './output';
import { makePackage } from './packages';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'world-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

const tools = () => ({ drawings: new Drawings(join(folder, 'cache')), output: new Output(join(folder, 'out'), {}) });
const read = (address: string) => readFileSync(join(folder, 'out', address));

/** A red box of 10 x 10 at (20, 30) in a picture of 60 x 60. */
const box: Picture = {
  name: 'box',
  width: 60,
  height: 60,
  density: 2,
  draw: () => '<path d="M20 30h10v10h-10Z" fill="#f00"/>',
};

async function colourAt(address: string, x: number, y: number): Promise<number[]> {
  const { data, info } = await sharp(read(address)).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return [...data.subarray((y * info.width + x) * 4, (y * info.width + x) * 4 + 4)];
}

it('a picture loses its empty edges and keeps its place', async () => {
  const { drawings, output } = tools();
  const pack = { name: 'Some', path: 'UI/Some/Some', components: [] };
  await makePackage(pack, [box, { ...box, name: 'panel', nine: [4, 4, 4, 4] }], drawings, output);
  const { atlases, pictures } = JSON.parse(inflateSync(read('UI/Some/Some.obj')).toString()) as PackageFile;
  expect(atlases).toEqual(['Some_atlas0.png']);
  const { rect, offset, ...size } = pictures.box;
  expect(size).toEqual({ atlas: 0, width: 60, height: 60, density: 2 });
  // One empty pixel stays around the 20 x 20 pixels of the box.
  expect([offset, rect.slice(2)]).toEqual([
    [19.5, 29.5],
    [22, 22],
  ]);
  expect(await colourAt('UI/Some/Some_atlas0.png', rect[0] + 1, rect[1] + 1)).toEqual([255, 0, 0, 255]);
  const [, , , opacity] = await colourAt('UI/Some/Some_atlas0.png', rect[0], rect[1]);
  expect(opacity).toBe(0);
  expect(pictures.panel).toMatchObject({ nine: [4, 4, 4, 4], rect: [expect.anything(), expect.anything(), 120, 120] });
  expect(pictures.panel.offset).toBeUndefined();
});

it('the files that the game asks for by name are there, even with nothing in them', async () => {
  const { drawings, output } = tools();
  const pack = { name: 'Loader', path: 'local/Loader/Loader', components: [] };
  const atlases = await makePackage(pack, [], drawings, output);
  expect(atlases.map(({ url }) => url)).toEqual([
    'local/Loader/Loader_atlas0.png',
    'local/Loader/Loader_atlas_ji4i2.jpg',
  ]);
});

it('what the player sees first lies on sheets of its own, down to the innermost picture', async () => {
  const { drawings, output } = tools();
  const component = (name: string, children: ChildDef[]) => ({ name, width: 9, height: 9, children });
  const pack: PackageDef = {
    name: 'Some',
    path: 'UI/Some',
    components: [
      component('Home', [{ type: 'component', of: 'ui://Some/cell', x: 0, y: 0 }]),
      component('cell', [{ type: 'loader', url: 'ui://Some/inner', x: 0, y: 0, width: 9, height: 9 }]),
      component('Shop', [{ type: 'image', picture: 'other', x: 0, y: 0 }]),
    ],
    first: ['Home', 'alone'],
  };
  const pictures = ['inner', 'other', 'alone'].map((name) => ({ ...box, name }));
  expect(await makePackage(pack, pictures, drawings, output)).toEqual([
    { url: 'UI/Some_first_atlas0.png', type: 'image' },
    { url: 'UI/Some_atlas0.png', type: 'image', size: [24, 24] },
  ]);
  const file = JSON.parse(inflateSync(read('UI/Some.obj')).toString()) as PackageFile;
  expect(Object.entries(file.pictures).map(([name, { atlas }]) => [name, atlas])).toEqual([
    ['inner', 0],
    ['alone', 0],
    ['other', 1],
  ]);
});

it('pictures of one screen lie on one sheet', async () => {
  const { drawings, output } = tools();
  const names = [...'abcdefgh'];
  // A sheet holds four of them.
  const pictures = names.map((name, i): Picture => {
    const draw = () => `<path d="M0 0h490v490H0Z" fill="#${i}${i}0"/>`;
    return { name, width: 490, height: 490, density: 1, draw };
  });
  const screen = (name: string, shown: string[]) => {
    const children = shown.map((picture): ChildDef => ({ type: 'image', picture, x: 0, y: 0 }));
    return { name, width: 9, height: 9, children };
  };
  const odd = names.filter((_, i) => i % 2);
  const even = names.filter((name) => !odd.includes(name));
  const pack = { name: 'Some', path: 'Some', components: [screen('One', odd), screen('Two', even)] };
  await makePackage(pack, pictures, drawings, output);
  const file = JSON.parse(inflateSync(read('Some.obj')).toString()) as PackageFile;
  const sheets = [odd, even].map((shown) => shown.map((name) => file.pictures[name].atlas));
  expect(sheets).toEqual([
    [0, 0, 0, 0],
    [1, 1, 1, 1],
  ]);
});

it('skins move with the cut of their pictures, and rigs share a sheet', async () => {
  const { drawings, output } = tools();
  const rig = (name: string, scale?: number): RigSource => ({
    name,
    atlas: 'all',
    bones: [],
    actions: [],
    slots: [{ name: 'body', bone: 'root', skin: 'a', skins: { a: { frame: 'box', x: -30, y: -60, scale } } }],
    pictures: [box],
  });
  await makeRigs('all', [rig('one'), rig('two', 0.5)], drawings, output);
  const [one, two] = ['one', 'two'].map((name) => JSON.parse(read(`rig/${name}.json`).toString()) as RigFile);
  expect(one.slots[0].skins.a).toMatchObject({ x: -30 + 19.5, y: -60 + 29.5 });
  expect(two.slots[0].skins.a).toMatchObject({ x: -30 + 19.5 / 2, y: -60 + 29.5 / 2 });
  expect(one).toMatchObject({ atlas: 'all.png', density: 2, frames: two.frames });
});

it('what can not be drawn is named and stands out', async () => {
  const { drawings, output } = tools();
  const broken = { ...box, name: 'broken', draw: () => '<path' };
  await makePackage({ name: 'Some', path: 'Some', components: [] }, [broken], drawings, output);
  expect(drawings.faults).toEqual([expect.stringContaining('"broken"')]);
  expect(await colourAt('Some_atlas0.png', 4, 30)).toEqual([255, 0, 230, 255]);
});
