import { pointer } from '../engine/pointer/Pointer';
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { Rectangle } from '../foundation/geometry';
import { VornPark } from '../park/VornPark';
import { DlgMgr } from '../ui/DlgMgr';
import { buttons } from './buttons';
import { open } from './find';
import { pass } from './pass';
import { toPage, toStage } from './place';
import { state } from './state';

/** They lie over the park all the time. */
export const alwaysOpen = ['MainDlg', 'MoneyTopDlg', 'TopDlg'];

/** A button, and which one of those with the same name. */
interface Press {
  name: string;
  index: number;
}

/** Where in the game somebody is: the page of the park, and what was pressed there to open the screens that lie over it. */
export interface Whereabouts {
  page: number;
  way: Press[];
}

let way: Press[] = [];

export const whereabouts = (): Whereabouts => ({ page: VornPark.me.curBuildingIndex, way: isInPark() ? [] : way });

/** From now on it is known which way the player goes. */
export function watchPlayer(): void {
  let press: Press | null = null;
  let before = '';
  stage.on(Event.ANY_PRESS, way, () => {
    if (isInPark()) way = [];
    press = findPress();
    before = belongings();
  });
  stage.on(Event.CLICK, way, () => {
    // What was bought isn't bought again.
    if (press && belongings() === before) way.push(press);
  });
}

/** Goes there from the park, in no time. A button that is no longer there ends the way. */
export async function goTo({ page, way: presses }: Whereabouts): Promise<void> {
  VornPark.me.locateBuilding(page);
  way = [];
  for (const press of presses) {
    if (!(await repeat(press))) return;
    way.push(press);
  }
}

/** Closes what lies over the park. */
export async function goHome(): Promise<void> {
  DlgMgr.traverse((dlg) => {
    if (!alwaysOpen.includes(dlg.dlgName)) dlg.Close();
  });
  for (let tries = 0; tries < mostTries && !isInPark(); tries += 1) await pass(moment);
  // A closed window is taken down a frame later.
  await pass(moment);
}

const moment = 0.1;
const mostTries = 20;

const isInPark = () => open().every((name) => alwaysOpen.includes(name));

function findPress(): Press | null {
  const all = buttons();
  const { x, y } = toPage(new Rectangle(stage.mouse.x, stage.mouse.y));
  const pressed = all.findLast(
    ({ x: left, y: top, width, height }) => x >= left && x < left + width && y >= top && y < top + height,
  );
  return pressed
    ? { name: pressed.name, index: all.filter(({ name }) => name === pressed.name).indexOf(pressed) }
    : null;
}

async function repeat({ name, index }: Press): Promise<boolean> {
  for (let tries = 0; tries < mostTries; tries += 1) {
    await pass(moment);
    const button = buttons().filter((one) => one.name === name)[index];
    if (!button) continue;
    const { x, y } = toStage(button);
    pointer.press(x, y);
    pointer.release(x, y);
    return true;
  }
  return false;
}

/** All that a press can cost or bring. */
function belongings(): string {
  const { items, stamina, vorns, buildings } = state()!;
  return JSON.stringify([items, stamina, vorns, buildings.map(({ level }) => level)]);
}
