// Runs in the game's page, before the game, and shows one screen after the other when the gallery asks for it.
import './misses';
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { VornPark } from '../../src/park/VornPark';
import { DlgBase } from '../../src/ui/DlgBase';
import { DlgLayer } from '../../src/ui/DlgLayer';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { LogDlg } from '../../src/ui/dialogs/LogDlg';
import { fill } from '../../tests/pages/typical';
import type { PackageDef } from '../../world/format/screen';
import { packages } from '../../world/screens/index';
import { screenStates } from '../../world/screens/states';
import { takeMisses } from './misses';

/** They lie over the park all the time. */
const alwaysOpen = ['MainDlg', 'MoneyTopDlg', 'TopDlg'];
/** A habitat for the park behind the screens. */
const homePage = 4;
/** Seconds until a popup has come. */
const usualTime = 1.2;

/** What there is to be seen, and how it is opened. */
const exhibits = new Map<string, () => void>();
let times: Record<string, number> = {};

type DialogClass = new () => DlgBase;

/** The game's own dialogs, wherever they stand. */
async function* dialogClasses(): AsyncGenerator<DialogClass> {
  const modules = import.meta.glob([
    '../../src/{ui,park,visitors,dig,progression,battle,sidegames,social,devtools}/**/*.ts',
    '!**/*.test.ts',
    '!**/*fixture.ts',
  ]);
  for (const load of Object.values(modules)) {
    for (const found of Object.values((await load()) as object)) {
      if (found?.prototype instanceof DlgBase && found.length === 0) yield found;
    }
  }
}

/** A screen that the game's code can't open yet, as it will look. */
function drawn(name: string, { name: pack, path }: PackageDef): DialogClass {
  const files = [{ url: `${path}.obj`, type: 'buffer' } as const, { url: `${path}_atlas0.png` }];
  return class extends DlgBase {
    constructor() {
      super(name, DlgLayer.Normal, pack, files, false, path);
    }

    override OnInit(): void {
      fill(this.window, screenStates[name] ?? {});
    }
  };
}

/** Names everything there is to be seen. From now on time passes only for the pictures. */
async function prepare(): Promise<string[]> {
  engine.stop();
  exhibits.set('home', () => {});
  for (let i = 0; i < VornPark.me.buildingNum; i += 1) {
    exhibits.set(`park, page ${i}`, () => VornPark.me.locateBuilding(i));
  }
  const { moments, ways } = await import('./ways');
  times = moments;
  const live = new Set(alwaysOpen);
  for await (const type of dialogClasses()) {
    const name = new type().dlgName;
    if (!name || live.has(name)) continue;
    live.add(name);
    const known = Object.entries(ways).filter(([key]) => key.split(',')[0] === name);
    for (const [key, open] of known) exhibits.set(key, open);
    if (!known.length) exhibits.set(name, () => DlgMgr.fetchDlg(type));
  }
  for (const pack of packages) {
    for (const { name, width } of pack.components) {
      if (width !== 720 || !/Dlg\d*$/.test(name) || live.has(name)) continue;
      const type = drawn(name, pack);
      exhibits.set(`${name}, drawn only`, () => DlgMgr.fetchDlg(type));
    }
  }
  return [...exhibits.keys()];
}

/** Until all pictures are there, and whatever comes has come. */
async function settle(seconds = usualTime): Promise<void> {
  await window.hand.pass(seconds);
  for (let tries = 0; loader.busy && tries < 600; tries += 1) {
    await new Promise((done) => setTimeout(done, 20));
    engine.step(1);
  }
  engine.step(100);
}

async function closeOthers(): Promise<void> {
  const others = () => window.hand.open().filter((name) => !alwaysOpen.includes(name));
  LogDlg.open(false);
  for (let tries = 0; others().length && tries < 10; tries += 1) {
    DlgMgr.traverse((dlg) => {
      if (!alwaysOpen.includes(dlg.dlgName)) dlg.Close();
    });
    await window.hand.pass(0.5);
  }
}

/** Answers what the code has missed since the last one. */
async function show(name: string): Promise<string[]> {
  await closeOthers();
  VornPark.me.locateBuilding(homePage);
  exhibits.get(name)!();
  await settle(times[name]);
  return takeMisses();
}

export const gallery = { prepare, show };
Object.assign(window, { gallery });
