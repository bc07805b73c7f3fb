import { bells, drum, kalimba } from './instruments';
import { pitchOf } from './score';
import { finish, highPass, lowPass, noise, resonator, room, Tape } from './tape';

/** What is heard of a fight: short and round, since nobody gets really hurt. */

/** A heavy cushion meets another one. What a phone gives of it is the slap and the air that escapes, not the weight. */
function thud(tape: Tape, at: number, pitch: number, force: number): void {
  const dust = noise(61);
  const cloth = lowPass(1100, tape.rate);
  const air = resonator(pitch * 3.2, pitch * 2, tape.rate);
  drum(tape, at, pitch, 0, force * 0.5);
  tape.add(at, 0.2, (time) => {
    const slap = cloth(dust());
    return (slap * Math.exp(-time / 0.012) * 2 + air(slap) * Math.exp(-time / 0.035) * 5) * force;
  });
}

export function blow(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.2);
  thud(tape, 0, [190, 178, 204][take], 0.8);
  return finish(tape, 0.08);
}

/** The same with a crack in front and a ring behind. */
export function heavyBlow(rate: number): Float32Array {
  const tape = new Tape(rate, 0.55);
  const crack = noise(17);
  const snap = resonator(1500, 500, rate);
  tape.add(0, 0.08, (time) => snap(crack() * Math.exp(-time / 0.008)) * 3);
  thud(tape, 0.01, 140, 1.1);
  for (const note of ['d5', 'a5']) bells(tape, 0.02, pitchOf(note), 0, 0.12);
  room(tape, 0.2);
  return finish(tape, 0.11);
}

/** Nothing but air. */
export function swish(rate: number): Float32Array {
  const tape = new Tape(rate, 0.24);
  const air = noise(29);
  const thin = highPass(500, rate);
  // The gap that it whistles through closes.
  const gaps = [resonator(2300, 1300, rate), resonator(1300, 900, rate)];
  tape.add(0, 0.24, (time) => {
    const way = time / 0.24;
    const breath = thin(air());
    return (gaps[0](breath) * (1 - way) + gaps[1](breath) * way) * Math.sin(Math.PI * way ** 0.6) ** 2;
  });
  return finish(tape, 0.075);
}

/** A horn on a shell. */
export function block(rate: number): Float32Array {
  const tape = new Tape(rate, 0.16);
  const knock = noise(43);
  const shell = [resonator(587, 45, rate), resonator(1320, 90, rate)];
  tape.add(0, 0.16, (time) => {
    const touch = knock() * Math.exp(-time / 0.004);
    return shell[0](touch) * 4 + shell[1](touch) * 3;
  });
  return finish(tape, 0.075);
}

/** Drops that do good. */
export function heal(rate: number): Float32Array {
  const tape = new Tape(rate, 0.75);
  for (const [i, note] of ['a5', 'd6', 'f6'].entries()) kalimba(tape, i * 0.06, pitchOf(note), 0, 0.4);
  room(tape, 0.3);
  return finish(tape, 0.09);
}
