import { startServer } from '../server/main';
import { launchBrowser } from './browser';
import { refusal } from './refusal';

const longestWait = 30_000;

/**
 * Opens a page of the project and saves its picture: shot tests/pages/some.html /tmp/some.png [width x height].
 * A page that takes its time sets `window.ready = false` at once and true when it may be photographed.
 */
export async function run([path, file, size = '720x1280']: string[]): Promise<void> {
  if (!file) throw refusal('Usage: shot <page> <picture.png> [720x1280]');
  const [width, height] = size.split('x').map(Number);
  const server = await startServer();
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width, height } });
    page.on('console', (message) => {
      const text = message.text();
      if (!/^\[vite]|^Failed to load resource/.test(text)) console.log(`${message.type()}: ${text}`);
    });
    page.on('pageerror', (error) => console.log(`uncaught: ${error.stack || error}`));
    page.on('response', (reply) => reply.status() >= 400 && console.log(`${reply.status()}: ${reply.url()}`));
    await page.goto(server.address + path, { waitUntil: 'networkidle' });
    await page
      .waitForFunction(() => (window as { ready?: boolean }).ready !== false, null, { timeout: longestWait })
      .catch(() => console.log(`The page was not ready after ${longestWait / 1000} s.`));
    await page.screenshot({ path: file });
  } finally {
    await browser.close();
    await server.close();
  }
}
