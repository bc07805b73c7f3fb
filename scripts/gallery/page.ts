// Runs in the game's page, and shows one screen after the other when the gallery asks for it.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { frameClock } from '../../src/foundation/FrameClock';
import { alwaysOpen } from '../../src/hand/whereabouts';
import { UiGraph } from '../../src/kit/UiGraph';
import { VornPark } from '../../src/park/VornPark';
import { DlgBase } from '../../src/ui/DlgBase';
import { DlgLayer } from '../../src/ui/DlgLayer';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { LogDlg } from '../../src/ui/dialogs/LogDlg';
import { loadPackages } from '../../tests/pages/loadPackages';
import { fill } from '../../tests/pages/typical';
import type { PackageDef } from '../../world/format/screen';
import { packages } from '../../world/screens/index';
import { sampler } from '../../world/screens/sampler';
import { screenStates } from '../../world/screens/states';
import { type DialogClass, dialogClasses } from './dialogs';
import { noteMisses, takeMisses } from './misses';

/** A habitat for the park behind the screens. */
const homePage = 4;
/** What the screens are made for. */
const screen = { width: 720, height: 1280 };
/** Seconds until a popup has come. */
const usualTime = 1.2;
const frame = 0.05;

/** What there is to be seen, and how it is opened. */
const exhibits = new Map<string, () => void>();
let times: Record<string, number> = {};

/** Loads what the game hasn't: packages come with the dialog that needs them first. */
const addPackages = (found: readonly PackageDef[]) => new Promise<void>((done) => loadPackages(found, done));

/** A screen that the game's code can't open yet, as it will look. */
function drawn(name: string, pack: string, layer?: DlgLayer): DialogClass {
  return class extends DlgBase {
    constructor() {
      super(name, layer, pack);
    }

    override OnInit(): void {
      fill(this.window, screenStates[name] ?? {});
    }
  };
}

/** Names everything there is to be seen. From now on time passes only for the pictures. */
async function prepare(): Promise<string[]> {
  noteMisses();
  await addPackages([...packages, sampler]);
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
      if (width !== screen.width || !/Dlg\d*$/.test(name) || live.has(name)) continue;
      const type = drawn(name, pack.name);
      exhibits.set(`${name}, drawn only`, () => DlgMgr.fetchDlg(type));
    }
  }
  addPieces();
  return [...exhibits.keys()];
}

/** The shared pieces, on a sheet that is longer than a screen. */
function addPieces(): void {
  const { name: pack, components } = sampler;
  for (const name of ['Sampler', 'SampleRules', 'SamplePage']) {
    const { height } = components.find((component) => component.name === name)!;
    const type = drawn(name, pack, DlgLayer.Topest);
    for (let top = 0; top < height; top += screen.height) {
      exhibits.set(top ? `pieces, ${name}, from ${top} on` : `pieces, ${name}`, () =>
        DlgMgr.fetchDlg(type, ({ window }) => {
          window.setXY(0, -top);
          const ground = window.addChildAt(new UiGraph(), 0);
          ground.setSize(screen.width, height + screen.height);
          ground.drawRect(0, '#000000', '#7FA594');
        }),
      );
    }
  }
}

/** Lets so much time pass, but never while something is still on its way. */
async function settle(seconds = usualTime): Promise<void> {
  for (let frames = Math.ceil(seconds / frame); frames > 0; frames -= 1) {
    frameClock.step(frame * 1000);
    for (let tries = 0; loader.busy && tries < 600; tries += 1) {
      await new Promise((done) => setTimeout(done, 20));
      frameClock.step(0);
    }
  }
}

async function closeOthers(): Promise<void> {
  const others = () => window.hand.open().filter((name) => !alwaysOpen.includes(name));
  LogDlg.open(false);
  for (let tries = 0; others().length && tries < 10; tries += 1) {
    DlgMgr.traverse((dlg) => {
      if (!alwaysOpen.includes(dlg.dlgName)) dlg.Close();
    });
    await settle(0.5);
  }
}

/** Answers what the code has missed since the last one. */
async function show(name: string): Promise<string[]> {
  await closeOthers();
  VornPark.me.locateBuilding(homePage);
  exhibits.get(name)!();
  await settle(times[name]);
  while (!engine.render()) await new Promise((done) => setTimeout(done, 20));
  return takeMisses();
}

export const gallery = { prepare, show };
Object.assign(window, { gallery });
