/*
 * Saves one picture from the command line, either of a component or of a sheet of drawings. A
 * component is looked up first, then the world is prepared, a trial server opened and its screens
 * page asked to draw the component in the given state. What the page answers is the rectangle to
 * cut out.
 */
import { Trial } from '../server/Trial';
import { pictures } from '../world/art/index';
import { findComponent } from '../world/screens/check';
import { packages } from '../world/screens/index';
import type { ScreenState } from '../world/screens/states';
import { launchBrowser, visit } from './browser';
import { photographSheet } from './gallery/sheets';
import { refusal } from './refusal';
import { prepareWorld } from './world';

const usage = `Usage: preview <package>/<component> <picture.png> [720x1280] [controller=page …]
       preview --pictures <pattern of their names> <picture.png>`;

/** Saves a picture of a screen, or of a part of one, in its typical state; or of the world's drawings. */
export async function run(words: string[]): Promise<void> {
  const [what, ...rest] = words;
  if (what === '--pictures' && rest.length === 2) {
    const [pattern, file] = rest;
    // The pattern may match anywhere in a name: "coin" finds each name that contains it, "^coin$"
    // just the one.
    const chosen = pictures.filter(({ name }) => new RegExp(pattern).test(name));
    await photographSheet(chosen, file);
  } else if (what && rest.length) await photographComponent(what, rest[0], rest.slice(1));
  else throw refusal(usage);
}

async function photographComponent(address: string, file: string, rest: string[]): Promise<void> {
  // Checked before the world, server and browser are started, so that a misspelt address fails at
  // once.
  if (!findComponent(`ui://${address}`, packages)) throw refusal(`There is no component "${address}".`);
  const [width, height] = (rest.find((word) => /^\d+x\d+$/.test(word)) ?? '720x1280').split('x').map(Number);
  // "tab=2" becomes { tab: 2 }, a page by number, and "tab=book" stays a page by name.
  const state: ScreenState = Object.fromEntries(
    rest
      .filter((word) => word.includes('='))
      .map((word) => word.split('='))
      .map(([path, page]) => [path, /^\d+$/.test(page) ? Number(page) : page]),
  );
  await prepareWorld({ quiet: true });
  const server = await Trial.open();
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width, height } });
    await visit(page, `${server.address}tests/pages/screens.html`);
    const clip = await page.evaluate(([what, also]) => Reflect.get(window, 'draw')(what, also), [address, state]);
    await page.screenshot({ path: file, clip });
  } finally {
    await browser.close();
    await server.close();
  }
}
