import { afterEach, expect, it, vi } from 'vitest';
import { audioOut, setAudioOut } from './audio';

afterEach(() => {
  setAudioOut();
  vi.unstubAllGlobals();
});

it('begins the same sound several times one after the other, and different ones together', () => {
  const begun: [clip: unknown, at: number][] = [];
  const node = () => ({ gain: { value: 1 }, connect() {}, disconnect() {} });
  class Context {
    currentTime = 2;
    state = 'running';
    createGain = node;
    createBufferSource() {
      const source = { ...node(), buffer: null, start: (at: number) => void begun.push([source.buffer, at]) };
      return source;
    }
  }
  vi.stubGlobal('AudioContext', Context);
  vi.stubGlobal('OfflineAudioContext', class {});
  vi.stubGlobal('document', { hidden: false, addEventListener() {} });
  vi.stubGlobal('window', { addEventListener() {} });
  vi.stubGlobal('navigator', { userActivation: { hasBeenActive: true } });

  const [coin, reward] = [{ duration: 1 }, { duration: 1 }];
  const options = { volume: 1, from: 0, endless: false, ended: () => {} };
  for (const clip of [coin, reward, coin, coin]) audioOut().play(clip, options);
  expect(begun).toEqual([
    [coin, 2],
    [reward, 2],
    [coin, 2.05],
    [coin, expect.closeTo(2.1)],
  ]);
});
