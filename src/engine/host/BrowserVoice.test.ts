import { expect, it } from 'vitest';
import { BrowserVoice } from './BrowserVoice';

it('goes on where it was paused', () => {
  const begun: [at: number, from: number][] = [];
  const node = () => ({ gain: { value: 1, setTargetAtTime() {} }, connect() {}, disconnect() {} });
  const context = {
    currentTime: 2,
    createGain: node,
    createBufferSource: () => ({
      ...node(),
      start: (at: number, from: number) => void begun.push([at, from]),
      stop() {},
    }),
  };
  const options = { name: 'park', volume: 1, from: 0, endless: true, ended: () => {} };
  const voice = new BrowserVoice({ context } as never, { duration: 10 } as AudioBuffer, 2, options);
  for (const [paused, resumed] of [
    [15, 60],
    [62, 62],
  ]) {
    context.currentTime = paused;
    voice.pause();
    context.currentTime = resumed;
    voice.resume(1);
  }
  expect(begun).toEqual([
    [2, 0],
    [60, 3],
    [62, 5],
  ]);
});
