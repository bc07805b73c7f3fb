import { mkdirSync, rmSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { Trial } from '../server/Trial';
import { launchBrowser, visit } from './browser';
import { type Picture, writeCatalogue } from './gallery/catalogue';
import type { gallery } from './gallery/page';
import { photographPictures } from './gallery/sheets';
import { prepareWorld } from './world';

declare global {
  interface Window {
    gallery: typeof gallery;
  }
}

const folder = 'build/gallery';
const otherWindows = { small: { width: 320, height: 568 }, desktop: { width: 1280, height: 800 } };

/**
 * Saves a picture of every screen, opened in the running game, and says what its code looked for in vain. Words choose among
 * the screens, and "320x568" among phones.
 */
export async function run(asked: string[]): Promise<void> {
  const sizes = asked.filter((word) => /^\d+x\d+$/.test(word));
  const words = asked.filter((word) => !sizes.includes(word));
  const [width, height] = sizes[0]?.split('x').map(Number) ?? [390, 844];
  const phone = { width, height };
  await prepareWorld();
  if (!words.length) rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  const server = await Trial.open();
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: phone, deviceScaleFactor: 2 });
    await openGame(page, server.address);
    const pictures = await photographScreens(page, words);
    if (!words.length) {
      pictures.push(...(await photographWindows(page)));
      pictures.push(await photographSampler(page, server.address));
      pictures.push(...(await photographPictures(folder)));
    }
    writeCatalogue(folder, pictures);
    const misses = pictures.reduce((sum, picture) => sum + picture.misses.length, 0);
    console.log(
      `${folder}/index.html shows ${pictures.length} pictures; ${misses || 'no'} things were looked for in vain.`,
    );
  } finally {
    await browser.close();
    await server.close();
  }
}

/** The gallery's own code comes into the page with the game's. */
async function openGame(page: Page, address: string): Promise<void> {
  const both = "import '/scripts/gallery/page.ts'; import '/src/main.ts?game';";
  await page.route('**/src/main.ts', (route) => route.fulfill({ contentType: 'text/javascript', body: both }));
  await visit(page, `${address}play/veteran`, false);
  // That page only leads on to the game's.
  await page.waitForFunction(() => Reflect.get(window, 'ready') === true);
}

async function photographScreens(page: Page, words: string[]): Promise<Picture[]> {
  const names = await page.evaluate(() => window.gallery.prepare());
  const pictures: Picture[] = [];
  const { width } = page.viewportSize()!;
  for (const name of names) {
    if (words.length && !words.some((word) => name.includes(word))) continue;
    const misses = await page
      .evaluate((wanted) => window.gallery.show(wanted), name)
      .catch((error: Error) => [error.message.split('\n')[0]]);
    await page.screenshot({ path: `${folder}/${name}.png` });
    pictures.push({ name, width, misses });
    for (const miss of misses) console.log(`${name}: ${miss}`);
  }
  return pictures;
}

/** The home screen in windows of other shapes. */
async function photographWindows(page: Page): Promise<Picture[]> {
  const pictures: Picture[] = [];
  const phone = page.viewportSize()!;
  for (const [shape, viewport] of Object.entries(otherWindows)) {
    const name = `home, ${shape} window`;
    await page.setViewportSize(viewport);
    // The game hears of its new shape with the next picture.
    await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
    const misses = await page.evaluate(() => window.gallery.show('home'));
    await page.screenshot({ path: `${folder}/${name}.png` });
    pictures.push({ name, width: viewport.width, misses });
  }
  await page.setViewportSize(phone);
  return pictures;
}

/** One of everything that engine and kit can do. */
async function photographSampler(page: Page, address: string): Promise<Picture> {
  await page.goto(`${address}tests/pages/sampler.html`);
  await page.waitForFunction(() => Reflect.get(window, 'ready') === true);
  await page.screenshot({ path: `${folder}/sampler.png` });
  return { name: 'sampler', width: page.viewportSize()!.width, misses: [] };
}
