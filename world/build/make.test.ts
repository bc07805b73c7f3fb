import { existsSync, mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Picture } from '../format/picture';
import type { PackageDef } from '../format/screen';
import { makeWorld, type World } from './make';
import { Output } from './output';

let folder: string;
let keys: Record<string, string> = {};
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'world-'));
  keys = {};
});
afterEach(() => rmSync(folder, { recursive: true }));

const square = (name: string, colour: string, more: Partial<Picture> = {}): Picture => ({
  name,
  width: 8,
  height: 8,
  draw: () => `<path d="M0 0H8V8H0Z" fill="${colour}"/>`,
  ...more,
});

const main: PackageDef = {
  name: 'GameUI',
  path: 'UI/GameUI/GameUI',
  components: [
    {
      name: 'ShopDlg',
      width: 100,
      height: 100,
      children: [
        { type: 'image', name: 'coin', picture: 'coin', x: 0, y: 0 },
        { type: 'component', of: 'cell', x: 0, y: 0, icon: 'ui://GameUI/gem' },
      ],
    },
    { name: 'cell', width: 10, height: 10, children: [] },
  ],
};

const worldOf = (more: Partial<World>): World => ({
  pictures: [square('coin', '#fc0'), square('gem', '#0cf'), square('bone', '#eee', { file: 'fossil/1p.png' })],
  packages: [main],
  rigs: [],
  effects: [],
  sounds: [],
  soundState: '',
  makeFonts: async () => {},
  config: { PackageLoadCfg: { gameUI: { name: 'GameUI', path: main.path, resources: [] } } },
  ...more,
});

/** Builds once more into the same folder and answers what is missing and which files were made. */
async function build(world: World) {
  const output = new Output(join(folder, 'out'), keys);
  const missing = await makeWorld(world, join(folder, 'cache'), output);
  output.tidy();
  const made = [...output.keys].filter(([address, key]) => keys[address] !== key).map(([address]) => address);
  keys = Object.fromEntries(output.keys);
  return { missing, made, written: output.written };
}

it('only what has changed is made anew, and what is no longer made goes', async () => {
  const { missing, made } = await build(worldOf({}));
  expect(missing).toEqual([]);
  expect(made).toContain('fossil/1p.png');
  expect(await build(worldOf({}))).toEqual({ missing: [], made: [], written: [] });

  const pictures = [square('coin', '#f00'), square('gem', '#0cf')];
  const changed = (await build(worldOf({ pictures }))).made;
  // Beside the package only the list of versions, which is named after its content.
  const others = changed.filter((address) => address !== 'versions.json' && !/^[0-9a-f]{32}\.zip$/.test(address));
  expect(others).toContain('UI/GameUI/GameUI_atlas0.png');
  // The description changes with it when the pictures change places.
  expect(others.filter((address) => !address.startsWith('UI/GameUI/GameUI'))).toEqual([]);
  expect(existsSync(join(folder, 'out/fossil/1p.png'))).toBe(false);
});

it('a file that a broken build has left is made anew', async () => {
  const path = join(folder, 'table');
  const put = async (ended: number) => {
    const output = new Output(folder, { table: 'old' }, ended);
    await output.put('table', 'old', () => 'old');
    return readFileSync(path, 'utf8');
  };
  writeFileSync(path, 'half of the new');
  const { mtimeMs } = statSync(path);
  expect([await put(mtimeMs), await put(mtimeMs - 1)]).toEqual(['half of the new', 'old']);
});

it('what can’t be drawn is told again by each build of one process', async () => {
  const world = worldOf({ pictures: [square('coin', '#fc0'), square('gem', '"/><text>0</text><path d="')] });
  const told = async () => (await build(world)).missing.filter((line) => line.includes('draws a text'));
  expect([(await told()).length, (await told()).length]).toEqual([1, 1]);
});

it('the tables name the files of each package', async () => {
  await build(worldOf({}));
  const config = JSON.parse(inflateSync(readFileSync(join(folder, 'out/config.zip'))).toString());
  expect(config.PackageLoadCfg.gameUI.resources).toEqual([
    { url: 'UI/GameUI/GameUI.obj', type: 'buffer' },
    { url: 'UI/GameUI/GameUI_atlas0.png', type: 'image' },
  ]);
});

it('what is asked for and missing is named with the place that asks', async () => {
  const config = {
    ItemTable: [
      { id: 1, icon: 'img/bone.png' },
      { id: 2, icon: 'img/tooth.png' },
    ],
    Figures: ['rig/cub', 'rig/cub#scarf', 'rig/cub#crwn'],
    SoundCfg: { bg: { url: 'sound/park.wav' } },
    Tables: { fossil: [['id'], [1, 'ui://GameUI/nail'], [2, 'ui://GameUI/nail'], [3, 'ui://GameUI/coin']] },
  };
  const pictures = [square('gem', '#0cf'), square('bone', '#eee')];
  const skins = { bare: { frame: 'gem', x: 0, y: 0 }, scarf: { frame: 'gem', x: 0, y: 0 } };
  const slots = [{ name: 'neck', bone: 'root', skin: 'bare', skins }];
  const cub = { name: 'cub', atlas: 'cub', bones: [{ name: 'root', x: 0, y: 0 }], slots, actions: [], pictures };
  const rigs = [{ name: 'cub', make: () => cub }];
  const { missing } = await build(worldOf({ pictures, rigs, config }));
  expect(missing).toEqual([
    'picture "coin" is missing, asked for by GameUI/ShopDlg/coin.picture',
    'ui://GameUI/nail is missing, asked for by Tables.fossil[1][1] and 1 more',
    'ui://GameUI/coin is missing, asked for by Tables.fossil[3][1]',
    'rig/cub#crwn is missing, asked for by Figures[2]',
    'img/tooth.png is missing, asked for by ItemTable[1].icon',
    'sound/park.wav is missing, asked for by SoundCfg.bg.url',
  ]);
  expect(existsSync(join(folder, 'out/img/tooth.png'))).toBe(true);
});
