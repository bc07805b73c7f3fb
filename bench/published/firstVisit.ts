import { launchBrowser } from '../../scripts/browser';
import { openPublished } from '../../server/published';
import { Trial } from '../../server/Trial';

/** Megabits a second; the server is 100 ms away. */
const lines = { fast: 9.6, slow: 1.6 };
const latency = 100;
const longestVisit = 120_000;

/** A new player's first visit of the built game, on lines of two speeds, until the home screen stands. */
export async function measure(): Promise<Record<string, number>> {
  const server = await Trial.open({ newPlayer: undefined, world: 'dist', isPublic: true }, openPublished('dist'));
  try {
    const fast = await visit(server.address, lines.fast);
    const slow = await visit(server.address, lines.slow);
    return {
      'MB before the home screen': fast.bytes / 1e6,
      [`seconds at ${lines.fast} Mbit/s`]: fast.seconds,
      [`seconds at ${lines.slow} Mbit/s`]: slow.seconds,
    };
  } finally {
    await server.close();
  }
}

async function visit(address: string, line: number): Promise<{ bytes: number; seconds: number }> {
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    const network = await page.context().newCDPSession(page);
    await network.send('Network.enable');
    const speed = (line * 1e6) / 8;
    await network.send('Network.emulateNetworkConditions', {
      offline: false,
      latency,
      downloadThroughput: speed,
      uploadThroughput: speed,
    });
    let bytes = 0;
    network.on('Network.loadingFinished', ({ encodedDataLength }) => {
      bytes += encodedDataLength;
    });
    // The game says so itself when it takes the loading screen away.
    const opened = page.waitForEvent('console', {
      predicate: (message) => message.text().includes('CloseLoadDlg'),
      timeout: longestVisit,
    });
    const start = performance.now();
    await page.goto(address, { waitUntil: 'commit' });
    await opened;
    return { bytes, seconds: (performance.now() - start) / 1000 };
  } finally {
    await browser.close();
  }
}

export const rounds = 3;
