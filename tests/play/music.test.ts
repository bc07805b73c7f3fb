import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { mp3 } from '../../world/build/sounds';

let browser: Browser;

beforeAll(async () => {
  browser = await launchBrowser();
});

afterAll(() => browser?.close());

it('packs music so that it starts over without a gap', async () => {
  const rate = 22050;
  // 440 whole swings: the end leads on to the beginning.
  const tone = Float32Array.from({ length: rate }, (_, i) => Math.sin((i * 2 * Math.PI * 440) / rate) * 0.5);
  const page = await browser.newPage();
  const samples = await page.evaluate(
    async ([file, hertz]) => {
      const bytes = Uint8Array.from(atob(file), (letter) => letter.charCodeAt(0));
      const clip = await new OfflineAudioContext(1, 1, hertz).decodeAudioData(bytes.buffer);
      return [...clip.getChannelData(0)];
    },
    [mp3(tone, rate).toString('base64'), rate] as const,
  );
  expect(samples).toHaveLength(tone.length);
  const faults = samples.map((sample, i) => Math.abs(sample - tone[i]));
  // One sample too many or too few would be 0.06.
  expect(Math.max(...faults)).toBeLessThan(0.04);
});
