import { mkdirSync } from 'node:fs';
import { Trial } from '../server/trial';
import { launchBrowser, visit } from './browser';
import { prepareWorld } from './world';

const folder = 'build/gallery';
const windows = {
  phone: { width: 390, height: 844 },
  design: { width: 720, height: 1280 },
  desktop: { width: 1280, height: 800 },
};

/** Saves pictures of the game as it looks in windows of several shapes. */
export async function run(): Promise<void> {
  await prepareWorld();
  mkdirSync(folder, { recursive: true });
  const server = await Trial.open();
  const browser = await launchBrowser();
  try {
    for (const [name, viewport] of Object.entries(windows)) {
      const page = await browser.newPage({ viewport });
      await visit(page, server.address);
      await page.screenshot({ path: `${folder}/${name}.png` });
      await page.close();
    }
    console.log(`Pictures lie in ${folder}/.`);
  } finally {
    await browser.close();
    await server.close();
  }
}
