import { bells, disc, drum, marimba } from './instruments';
import { pitchOf } from './score';
import { finish, highPass, lowPass, noise, resonator, Tape } from './tape';

/** What is heard of the side games. */

/** A catch leaves the water, and a few drops fall back. */
export function splash(rate: number): Float32Array {
  const tape = new Tape(rate, 0.5);
  const water = noise(71);
  const soft = lowPass(1900, rate);
  const thin = highPass(500, rate);
  tape.add(0, 0.5, (time) => thin(soft(water())) * Math.min(1, time / 0.012) * Math.exp(-time / 0.08));
  for (const [at, pitch] of [
    [0.16, 900],
    [0.27, 1240],
    [0.37, 1060],
  ]) {
    tape.add(at, 0.1, (time) => {
      return Math.sin(Math.PI * 2 * pitch * (1 + time * 5) * time) * Math.exp(-time / 0.018) * 0.3;
    });
  }
  return finish(tape, 0.085);
}

/** Small feet land on a stone, or a bone in its place. */
export function hop(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.22);
  marimba(tape, 0, pitchOf(['c5', 'd5', 'f5'][take]), 0, 0.8);
  drum(tape, 0, 240, 0, 0.4);
  return finish(tape, 0.075);
}

/** A shell gives way. */
export function crack(rate: number): Float32Array {
  const tape = new Tape(rate, 0.2);
  const splinter = noise(83);
  const shell = [resonator(950, 200, rate), resonator(2100, 400, rate)];
  for (const at of [0, 0.028, 0.07]) {
    tape.add(at, 0.1, (time) => {
      const touch = splinter() * Math.exp(-time / 0.005);
      return shell[0](touch) * 3 + shell[1](touch) * 2;
    });
  }
  drum(tape, 0, 210, 0, 0.25);
  return finish(tape, 0.09);
}

/** It is open, and something shines in it. */
export function open(rate: number): Float32Array {
  const tape = new Tape(rate, 0.95);
  const splinter = noise(89);
  const shell = resonator(1200, 500, rate);
  tape.add(0, 0.2, (time) => shell(splinter() * Math.exp(-time / 0.03)) * 2);
  for (const [i, note] of ['f5', 'a5', 'c6', 'f6'].entries()) {
    bells(tape, 0.05 + i * 0.06, pitchOf(note), 0, 0.35);
    disc(tape, 0.05 + i * 0.06, pitchOf(note) * 2, 0, 0.15);
  }
  return finish(tape, 0.14);
}
