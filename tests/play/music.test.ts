import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { mp3 } from '../../world/build/sounds';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('engine.html');
});

it('packs music so that it starts over without a gap', async () => {
  const rate = 22050;
  // 440 whole swings: the end leads on to the beginning.
  const tone = Float32Array.from({ length: rate }, (_, i) => Math.sin((i * 2 * Math.PI * 440) / rate) * 0.5);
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

it('goes gently where music is cut off, and never breaks where much sounds at once', async () => {
  const rate = 22050;
  /** So many clips that hold still at 0.6 begin together, and stop after half a second: what a loudspeaker gets. */
  const hear = (count: number, endless: boolean) =>
    page.evaluate(`(async () => {
      const { BrowserVoice } = await import('/src/engine/host/BrowserVoice.js');
      const { roundOff } = await import('/src/engine/host/roundOff.js');
      const context = new OfflineAudioContext(1, ${rate}, ${rate});
      const exit = roundOff(context);
      const clip = context.createBuffer(1, ${rate}, ${rate});
      clip.getChannelData(0).fill(0.6);
      const options = { name: '', volume: 1, from: 0, endless: ${endless}, ended() {} };
      const voices = Array.from({ length: ${count} }, () => new BrowserVoice(exit, clip, 0, options));
      context.suspend(0.5).then(() => {
        for (const voice of voices) voice.stop();
        context.resume();
      });
      return [...(await context.startRendering()).getChannelData(0)];
    })()`) as Promise<number[]>;
  const [music, five] = [await hear(1, true), await hear(5, false)];
  const steps = music.map((sample, i) => Math.abs(sample - (music[i - 1] ?? 0)));
  expect(Math.max(...steps)).toBeLessThan(0.01);
  expect([music[rate * 0.4], music.at(-1), five[0]]).toEqual([expect.closeTo(0.6), 0, expect.closeTo(0.89)]);
});
