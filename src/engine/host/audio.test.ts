import { afterEach, expect, it, vi } from 'vitest';
import { audioOut, type Clip, setAudioOut } from './audio';

afterEach(() => {
  setAudioOut();
  vi.unstubAllGlobals();
});

it('begins one sound several times one after the other, in whichever way it is played, and different ones together', () => {
  const begun: [clip: unknown, at: number][] = [];
  class Context {
    currentTime = 2;
    state = 'running';
    createGain = () => this._makeNode();
    createWaveShaper = () => this._makeNode();
    createBufferSource() {
      const source = { ...this._makeNode(), buffer: null, start: (at: number) => void begun.push([source.buffer, at]) };
      return source;
    }
    private _makeNode = (): object => ({ gain: { value: 1 }, context: this, connect: this._makeNode });
  }
  vi.stubGlobal('AudioContext', Context);
  vi.stubGlobal('OfflineAudioContext', class {});
  vi.stubGlobal('document', { hidden: false, addEventListener() {} });
  vi.stubGlobal('window', { addEventListener() {} });
  vi.stubGlobal('navigator', { userActivation: { hasBeenActive: true } });

  const [coin, other, reward] = [{ duration: 1 }, { duration: 1 }, { duration: 1 }];
  const play = (name: string, clip: Clip) =>
    audioOut().play(clip, { name, volume: 1, from: 0, endless: false, ended: () => {} });
  play('coin', coin);
  play('reward', reward);
  play('coin', other);
  play('coin', coin);
  expect(begun).toEqual([
    [coin, 2],
    [reward, 2],
    [other, 2.035],
    [coin, expect.closeTo(2.07)],
  ]);
});
