import { dialogClasses } from '../../scripts/gallery/dialogs';
import { ways } from '../../scripts/gallery/ways';
import { alwaysOpen } from '../../src/hand/whereabouts';
import { VornPark } from '../../src/park/VornPark';
import type { DlgBase } from '../../src/ui/DlgBase';
import { DlgMgr } from '../../src/ui/DlgMgr';
import type { BlindGame } from './BlindGame';

/** Is told the place, all that can be read there, and what was thrown on the way. */
type Look = (where: string, texts: string[], error?: unknown) => void;

/** Opens each page of the park and each screen of the game, one after the other. */
export async function tour(game: BlindGame, look: Look): Promise<void> {
  const show = async (name: string, open: () => void) => {
    let thrown: unknown;
    try {
      open();
    } catch (error) {
      thrown = error;
    }
    await game.pass(0.6);
    look(name, readScreens(), thrown);
    for (let tries = 0; tries < 5 && (await game.open()).some((dlg) => !alwaysOpen.includes(dlg)); tries += 1) {
      // Some open others as they close.
      const open: DlgBase[] = [];
      DlgMgr.traverse((dlg) => void open.push(dlg));
      for (const dlg of open) if (!alwaysOpen.includes(dlg.dlgName)) dlg.Close();
      await game.pass(0.3);
    }
  };

  look('home', readScreens());
  for (let i = 0; i < VornPark.me.buildingNum; i += 1) await show(`page ${i}`, () => VornPark.me.locateBuilding(i));
  // Where buildings are lost, nobody can open their screens.
  const isWhole = VornPark.me.buildingNum > 10;
  if (isWhole) for (const [name, open] of Object.entries(ways)) await show(name, open);
  const shown = new Set([...alwaysOpen, ...Object.keys(ways)]);
  for await (const type of dialogClasses()) {
    const name = new type().dlgName;
    if (name && !shown.has(name)) await show(name, () => DlgMgr.fetchDlg(type));
  }
}

function readScreens(): string[] {
  const texts: string[] = [];
  DlgMgr.traverse((dlg) => texts.push(...textsIn(dlg.window)));
  return texts;
}

function textsIn({ text, children = [] }: { text?: unknown; children?: readonly object[] }): string[] {
  return [...(typeof text === 'string' ? [text] : []), ...children.flatMap(textsIn)];
}
