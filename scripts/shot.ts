import { Trial } from '../server/Trial';
import { launchBrowser, visit } from './browser';
import { refusal } from './refusal';

/** Opens a page of the project and saves its picture: shot tests/pages/some.html /tmp/some.png [width x height]. */
export async function run([path, file, size = '720x1280']: string[]): Promise<void> {
  if (!file) throw refusal('Usage: shot <page> <picture.png> [720x1280]');
  const [width, height] = size.split('x').map(Number);
  const server = await Trial.open();
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width, height } });
    await visit(page, server.address + path);
    await page.screenshot({ path: file });
  } finally {
    await browser.close();
    await server.close();
  }
}
