import { bass, bells, drum, flute, kalimba, marimba } from './instruments';
import { pitchOf } from './score';
import { fadeOut, highPass, lowPass, noise, resonator, room, settle, Tape } from './tape';

/** How loud everything is that happens; tables turn it down further. */
const level = 0.2;

const finish = (tape: Tape, wanted = level) => fadeOut(settle(tape.samples, tape.rate, wanted), tape.rate);

/** A knuckle on soft wood. */
export function click(rate: number): Float32Array {
  const tape = new Tape(rate, 0.12);
  const finger = noise(5);
  const wood = [resonator(430, 60, rate), resonator(1120, 130, rate)];
  tape.add(0, 0.12, (time) => {
    const touch = finger() * Math.exp(-time / 0.003);
    return (
      wood[0](touch) * 3 + wood[1](touch) * 1.4 + Math.sin(Math.PI * 2 * 430 * time) * 0.12 * Math.exp(-time / 0.016)
    );
  });
  return finish(tape, 0.09);
}

/** One coin of many: short, since a dozen may land in half a second. */
export function coin(rate: number): Float32Array {
  const tape = new Tape(rate, 0.34);
  bells(tape, 0, pitchOf('b5'), 0, 0.4);
  bells(tape, 0.045, pitchOf('e6'), 0, 0.7);
  return finish(tape, 0.13);
}

/** Iron on stone. */
export function chisel(rate: number): Float32Array {
  const tape = new Tape(rate, 0.24);
  const grit = noise(11);
  const thin = highPass(2200, rate);
  tape.add(0, 0.24, (time) => {
    const iron = [2350, 3720, 5480].reduce(
      (sum, pitch, i) => sum + Math.sin(Math.PI * 2 * pitch * time) * Math.exp(-time / (0.05 - i * 0.012)),
      0,
    );
    const stone = Math.sin(Math.PI * 2 * 210 * time * Math.exp(-time * 3)) * Math.exp(-time / 0.035);
    return iron * 0.34 + stone * 0.18 + thin(grit()) * 0.6 * Math.exp(-time / 0.012);
  });
  return finish(tape);
}

/** A stone falls apart: the crack, the weight of it, and what trickles after. */
export function crumble(rate: number): Float32Array {
  const tape = new Tape(rate, 0.75);
  const rubble = noise(23);
  const dull = lowPass(1700, rate);
  const rough = resonator(620, 320, rate);
  drum(tape, 0, 88, 0, 0.8);
  tape.add(0, 0.4, (time) => {
    const dust = rubble() * Math.exp(-time / 0.07);
    return dull(dust) * 1.1 + rough(dust) * 2.2;
  });
  const fall = noise(31);
  for (let i = 0; i < 11; i += 1) {
    const at = 0.07 + i * 0.045 + Math.abs(fall()) * 0.03;
    const pitch = 700 + Math.abs(fall()) * 1500;
    const hit = resonator(pitch, 150, rate);
    const grain = noise(40 + i);
    tape.add(at, 0.06, (time) => hit(grain() * Math.exp(-time / 0.004)) * 4 * (1 - i / 13));
  }
  return finish(tape);
}

/** A young voice: a tone that slides, shaped by a small mouth that opens. */
function chirp(tape: Tape, at: number, seconds: number, pitches: readonly number[], force: number): void {
  const { rate } = tape;
  const mouth = [resonator(1000, 700, rate), resonator(2500, 600, rate)];
  let phase = 0;
  tape.add(at, seconds, (time) => {
    const way = (time / seconds) * (pitches.length - 1);
    const step = Math.min(pitches.length - 2, Math.floor(way));
    const glide = (1 - Math.cos((way - step) * Math.PI)) / 2;
    const pitch = pitches[step] + (pitches[step + 1] - pitches[step]) * glide;
    phase += (pitch * (1 + 0.018 * Math.sin(Math.PI * 2 * 17 * time))) / rate;
    const throat = 2 * (phase % 1) - 1;
    const breath = Math.sin((time / seconds) * Math.PI) ** 0.6;
    return (mouth[0](throat) * 2.4 + mouth[1](throat) * 1.1 + Math.sin(phase * Math.PI * 2) * 0.45) * breath * force;
  });
}

/** The shell cracks three times, and somebody says hello. */
export function hatch(rate: number): Float32Array {
  const tape = new Tape(rate, 1.25);
  for (const [i, at] of [0, 0.11, 0.19].entries()) {
    const crack = noise(70 + i);
    const shell = resonator(1500 + i * 420, 260, rate);
    tape.add(at, 0.07, (time) => shell(crack() * Math.exp(-time / 0.005)) * 3.4);
  }
  chirp(tape, 0.34, 0.24, [430, 760, 640], 0.5);
  chirp(tape, 0.64, 0.34, [520, 930, 1020, 700], 0.6);
  room(tape, 0.25);
  return finish(tape);
}

/** Notes one after the other, the last one with its octave. */
function rise(tape: Tape, notes: string, gap: number): void {
  const all = notes.split(' ');
  for (const [i, note] of all.entries()) {
    marimba(tape, i * gap, pitchOf(note), 0, 0.62);
    kalimba(tape, i * gap, pitchOf(note) * (i === all.length - 1 ? 2 : 1), 0, 0.45);
  }
}

/** Up the stairs, and a look from the top. */
export function levelUp(rate: number): Float32Array {
  const tape = new Tape(rate, 1.9);
  rise(tape, 'c5 e5 g5 c6', 0.095);
  for (const note of ['e5', 'g5', 'c6']) kalimba(tape, 0.5, pitchOf(note), 0, 0.42);
  for (let i = 0; i < 6; i += 1)
    bells(tape, 0.56 + i * 0.07, pitchOf(['g6', 'c7', 'e7', 'g6', 'c7', 'e7'][i]), 0, 0.1 - i * 0.012);
  room(tape, 0.4);
  return finish(tape);
}

/** Something for you. */
export function reward(rate: number): Float32Array {
  const tape = new Tape(rate, 1.3);
  rise(tape, 'g5 d6', 0.11);
  for (const note of ['b4', 'd5', 'g5']) kalimba(tape, 0.11, pitchOf(note), 0, 0.34);
  bells(tape, 0.24, pitchOf('g6'), 0, 0.14);
  room(tape, 0.36);
  return finish(tape);
}

/** Three quick ones and a long one: the fight is won. */
export function win(rate: number): Float32Array {
  const tape = new Tape(rate, 2.1);
  for (const at of [0, 0.13, 0.26]) {
    marimba(tape, at, pitchOf('g4'), 0, 0.5);
    drum(tape, at, 110, 0, 0.25);
  }
  drum(tape, 0.39, 82, 0, 0.7);
  bass(tape, 0.39, pitchOf('c3'), 0.5, 0.3);
  for (const note of ['c5', 'e5', 'g5']) marimba(tape, 0.39, pitchOf(note), 0, 0.45);
  flute(tape, 0.39, pitchOf('g5'), 0.2, 0.2);
  flute(tape, 0.65, pitchOf('c6'), 0.6, 0.25);
  for (const [i, note] of ['c6', 'e6', 'g6', 'c7'].entries()) bells(tape, 0.65 + i * 0.07, pitchOf(note), 0, 0.12);
  room(tape, 0.4);
  return finish(tape);
}

/** Down the stairs, each step more tired, and a soft landing: no harm done. */
export function lose(rate: number): Float32Array {
  const tape = new Tape(rate, 1.9);
  for (const [i, note] of ['e5', 'd5', 'c5'].entries()) {
    marimba(tape, i * (0.17 + i * 0.02), pitchOf(note), 0, 0.55 - i * 0.08);
    flute(tape, i * (0.17 + i * 0.02), pitchOf(note) / 2, 0.1, 0.16);
  }
  for (const note of ['a3', 'c4', 'e4']) kalimba(tape, 0.66, pitchOf(note), 0, 0.45);
  bass(tape, 0.66, pitchOf('a2'), 0.35, 0.22);
  drum(tape, 0.66, 70, 0, 0.25);
  room(tape, 0.36);
  return finish(tape);
}
