import { bells, drum, marimba } from './instruments';
import { pitchOf } from './score';
import { fadeOut, highPass, lowPass, noise, resonator, settle, Tape } from './tape';

/** What is heard of the side games. */

const finish = (tape: Tape, wanted: number) => fadeOut(settle(tape.samples, tape.rate, wanted), tape.rate);

/** A catch leaves the water, and a few drops fall back. */
export function splash(rate: number): Float32Array {
  const tape = new Tape(rate, 0.6);
  const water = noise(71);
  const soft = lowPass(2600, rate);
  const thin = highPass(500, rate);
  tape.add(0, 0.34, (time) => thin(soft(water())) * Math.min(1, time / 0.02) * Math.exp(-time / 0.08));
  for (const [at, pitch] of [
    [0.16, 900],
    [0.27, 1240],
    [0.37, 1060],
  ]) {
    tape.add(at, 0.08, (time) => {
      return Math.sin(Math.PI * 2 * pitch * (1 + time * 5) * time) * Math.exp(-time / 0.018) * 0.3;
    });
  }
  return finish(tape, 0.13);
}

/** Small feet land on a stone. */
export function hop(rate: number): Float32Array {
  const tape = new Tape(rate, 0.3);
  marimba(tape, 0, pitchOf('g4'), 0, 0.8);
  drum(tape, 0, 150, 0, 0.3);
  return finish(tape, 0.12);
}

/** A shell gives way. */
export function crack(rate: number): Float32Array {
  const tape = new Tape(rate, 0.26);
  const splinter = noise(83);
  const shell = [resonator(1500, 260, rate), resonator(3100, 500, rate)];
  for (const at of [0, 0.028, 0.07]) {
    tape.add(at, 0.1, (time) => {
      const touch = splinter() * Math.exp(-time / 0.004);
      return shell[0](touch) * 3 + shell[1](touch) * 2;
    });
  }
  drum(tape, 0, 120, 0, 0.5);
  return finish(tape, 0.15);
}

/** It is open, and something shines in it. */
export function open(rate: number): Float32Array {
  const tape = new Tape(rate, 1);
  const splinter = noise(89);
  const shell = resonator(1200, 500, rate);
  tape.add(0, 0.2, (time) => shell(splinter() * Math.exp(-time / 0.03)) * 3);
  for (const [i, pitch] of ['g5', 'c6', 'e6', 'g6'].entries()) bells(tape, 0.05 + i * 0.06, pitchOf(pitch), 0, 0.5);
  return finish(tape, 0.16);
}
