import { expect, it } from 'vitest';
import { coin, levelUp } from './calls';
import { sounds } from './index';
import { flute, type Instrument, kalimba, marimba, uke } from './instruments';
import { line, type Piece, perform, pitchOf, secondsOf } from './score';
import { loudness, Tape } from './tape';

const rate = 22050;

/** How much of a frequency is in the first 0.4 seconds. */
function share(samples: Float32Array, frequency: number): number {
  const count = Math.round(rate * 0.4);
  let [re, im] = [0, 0];
  for (let i = 0; i < count; i += 1) {
    const angle = (2 * Math.PI * frequency * i) / rate;
    const window = 0.5 - 0.5 * Math.cos((2 * Math.PI * i) / count);
    re += samples[i] * window * Math.cos(angle);
    im += samples[i] * window * Math.sin(angle);
  }
  return Math.hypot(re, im);
}

it.each<[string, Instrument]>([
  ['marimba', marimba],
  ['kalimba', kalimba],
  ['uke', uke],
  ['flute', flute],
])('the %s is in tune', (_, instrument) => {
  for (const note of ['a3', 'f4', 'e5']) {
    const tape = new Tape(rate, 1);
    instrument(tape, 0, pitchOf(note), 0.8, 0.8);
    const off = [-16, -8, 0, 8, 16].map((cents) => share(tape.samples, pitchOf(note) * 2 ** (cents / 1200)));
    expect(off.indexOf(Math.max(...off)), note).toBe(2);
  }
});

it('lines are read as they are written', () => {
  const notes = line('a4 c5/2 -/2 | e5#+g4*3', 8).map(({ at, beats, pitch }) => [at, beats, Math.round(pitch)]);
  expect(notes).toEqual([
    [8, 1, 440],
    [9, 0.5, 523],
    [10, 3, 698],
    [10, 3, 392],
  ]);
  expect(() => line('h4')).toThrow('"h4" is no note');
});

it('what rings at the end of a piece rings on at its beginning, without a step', () => {
  const piece: Piece = { tempo: 120, beats: 4, voices: [{ instrument: kalimba, volume: 1, notes: line('- - - a4') }] };
  const samples = perform(piece, rate);
  expect(samples).toHaveLength(Math.round(secondsOf(piece) * rate));
  const step = (i: number) => Math.abs(samples[(i + 1) % samples.length] - samples[i]);
  const usual = Math.max(...Array.from({ length: 400 }, (_, i) => step(samples.length - 401 + i)));
  expect(step(samples.length - 1)).toBeLessThan(usual * 1.2);
  expect(loudness(samples.subarray(0, 2000), rate, 0.05)).toBeGreaterThan(0.01);
});

it.each(sounds.filter(({ loops }) => !loops))('$name is neither clipped nor lost among the others', ({ render }) => {
  const samples = render(rate);
  expect(samples.every((sample) => Math.abs(sample) < 1)).toBe(true);
  const loud = loudness(samples, rate, 0.1);
  expect(loud).toBeGreaterThan(0.05);
  expect(loud).toBeLessThan(0.22);
  expect(Math.abs(samples[samples.length - 1])).toBeLessThan(0.01);
});

it('a dozen coins, heard all the time, are softer than a step up', () => {
  const tape = new Tape(rate, 1);
  for (let i = 0; i < 12; i += 1) {
    const clip = coin(rate, i % 3);
    tape.add(i * 0.035, clip.length / rate, (time) => clip[Math.round(time * rate)]);
  }
  expect(loudness(tape.samples, rate, 0.4)).toBeLessThan(loudness(levelUp(rate), rate, 0.4) * 0.8);
});
