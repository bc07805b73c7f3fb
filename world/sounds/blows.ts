import { bells, drum, kalimba } from './instruments';
import { pitchOf } from './score';
import { fadeOut, highPass, lowPass, noise, resonator, room, settle, Tape } from './tape';

/** What is heard of a fight: short and round, since nobody gets really hurt. */

const finish = (tape: Tape, wanted: number) => fadeOut(settle(tape.samples, tape.rate, wanted), tape.rate);

/** A heavy cushion meets another one. */
function thud(tape: Tape, at: number, pitch: number, force: number): void {
  const dust = noise(61);
  const dull = lowPass(900, tape.rate);
  drum(tape, at, pitch, 0, force);
  tape.add(at, 0.14, (time) => dull(dust()) * Math.exp(-time / 0.03) * 2.2 * force);
}

export function blow(rate: number): Float32Array {
  const tape = new Tape(rate, 0.3);
  thud(tape, 0, 96, 0.8);
  return finish(tape, 0.16);
}

/** The same with a crack in front and a ring behind. */
export function heavyBlow(rate: number): Float32Array {
  const tape = new Tape(rate, 0.7);
  const crack = noise(17);
  const snap = resonator(1700, 500, rate);
  tape.add(0, 0.08, (time) => snap(crack() * Math.exp(-time / 0.008)) * 5);
  thud(tape, 0.01, 62, 1.1);
  bells(tape, 0.03, pitchOf('e5'), 0, 0.16);
  room(tape, 0.25);
  return finish(tape, 0.21);
}

/** Nothing but air. */
export function swish(rate: number): Float32Array {
  const tape = new Tape(rate, 0.3);
  const air = noise(29);
  const thin = highPass(1400, rate);
  tape.add(0, 0.26, (time) => thin(air()) * Math.sin((time / 0.26) * Math.PI) ** 2);
  return finish(tape, 0.08);
}

/** A horn on a shell. */
export function block(rate: number): Float32Array {
  const tape = new Tape(rate, 0.35);
  const knock = noise(43);
  const shell = [resonator(520, 70, rate), resonator(1340, 120, rate)];
  tape.add(0, 0.3, (time) => {
    const touch = knock() * Math.exp(-time / 0.004);
    return shell[0](touch) * 4 + shell[1](touch) * 2;
  });
  return finish(tape, 0.13);
}

/** Drops that do good. */
export function heal(rate: number): Float32Array {
  const tape = new Tape(rate, 0.9);
  for (const [i, note] of ['e5', 'a5', 'c6'].entries()) kalimba(tape, i * 0.07, pitchOf(note), 0, 0.4);
  room(tape, 0.35);
  return finish(tape, 0.12);
}
