import { bass, bells, disc, drum, flute, kalimba, marimba, woodblock } from './instruments';
import { pitchOf } from './score';
import { finish, highPass, lowPass, noise, resonator, room, Tape } from './tape';

/**
 * What the park answers. Every note is one of f, g, a, c and d, which go with all the music. The more often something is heard,
 * the softer and shorter it is; tables play all of it at the same volume, since the game has only one for everything.
 */

/** A fingertip on a wooden bead. */
export function click(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.09);
  const finger = noise(5 + take);
  const skin = lowPass(2400, rate);
  woodblock(tape, 0, pitchOf('f5'), 0, [0.7, 0.62, 0.74][take]);
  woodblock(tape, 0, pitchOf('c6'), 0, [0.5, 0.58, 0.4][take]);
  tape.add(0, 0.02, (time) => skin(finger()) * Math.exp(-time / 0.002) * 0.5);
  return finish(tape, 0.075);
}

/** One coin of many: it touches another one, and rings. Four at least come together, so each is soft; in a row they hum a little. */
export function coin(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.32);
  disc(tape, 0, pitchOf(['c6', 'd6', 'c6'][take]), 0, 0.4);
  disc(tape, 0.04, pitchOf(['f6', 'g6', 'a6'][take]), 0, 0.8);
  return finish(tape, 0.055);
}

/** A stone's own tone when something hits it: `pitches` in hertz, and for how many seconds it is hit. */
function knock(tape: Tape, at: number, pitches: readonly number[], touch: number, force: number): void {
  const grit = noise(Math.round(at * 1000) + pitches[0]);
  const stone = pitches.map((pitch) => resonator(pitch, pitch * 0.07, tape.rate));
  tape.add(at, touch * 4 + 0.06, (time) => {
    const hit = grit() * Math.exp(-time / touch);
    return stone.reduce((sum, ring, i) => sum + ring(hit) / (i + 1), 0) * force * 3;
  });
}

/** A chisel bites: more stone than iron. */
export function chisel(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.2);
  const stone = [620, 1130, 1900].map((pitch) => pitch * [1, 0.93, 1.06][take]);
  knock(tape, 0, stone, 0.008, 1);
  disc(tape, 0.002, pitchOf('a6'), 0, 0.07);
  knock(tape, 0.055, [1500, 2300], 0.002, 0.3);
  knock(tape, 0.09, [1850, 2700], 0.002, 0.18);
  return finish(tape, 0.075);
}

/** A stone falls apart: the crack, the weight of it, and pebbles that roll away. */
export function crumble(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.6);
  const rubble = noise(23 + take);
  const dust = lowPass(1500, rate);
  const dry = highPass(300, rate);
  drum(tape, 0, 190, 0, 0.3);
  knock(tape, 0, [410, 730, 1240], 0.012, 1);
  tape.add(0, 0.4, (time) => dry(dust(rubble())) * Math.exp(-time / 0.06) * 0.5);
  const fall = noise(31 + take);
  for (let i = 0; i < 9; i += 1) {
    const at = 0.06 + i * 0.04 + Math.abs(fall()) * 0.03;
    knock(tape, at, [800 + Math.abs(fall()) * 900], 0.003, 0.6 * (1 - i / 11));
  }
  return finish(tape, 0.1);
}

/**
 * A young vorn's voice: it begins with closed lips and a purr, slides from one pitch to the next, and sings the last one. A
 * round tone, hardly anything above 3000 hertz: it is to be sweet, not shrill.
 */
function chirp(tape: Tape, at: number, seconds: number, notes: string, force: number): void {
  const pitches = notes.split(' ').map(pitchOf);
  const breath = noise(pitches.length * 7);
  const throat = resonator(1900, 700, tape.rate);
  let phase = 0;
  tape.add(at, seconds, (time) => {
    const way = time / seconds;
    const along = Math.min(0.999, way * 1.25) * (pitches.length - 1);
    const step = Math.floor(along);
    const glide = (1 - Math.cos((along - step) * Math.PI)) / 2;
    const pitch = pitches[step] * (pitches[step + 1] / pitches[step]) ** glide;
    phase += (Math.PI * 2 * pitch * (1 + 0.012 * way * Math.sin(Math.PI * 2 * 7 * time))) / tape.rate;
    const open = Math.sin(Math.PI * way ** 0.8);
    const tone = Math.sin(phase) + 0.5 * open * Math.sin(phase * 2) + 0.2 * open ** 2 * Math.sin(phase * 3);
    const purr = 1 - 0.6 * Math.exp(-time / 0.07) * (0.5 + 0.5 * Math.sin(Math.PI * 2 * 31 * time));
    return (tone + throat(breath()) * 0.25) * purr * open ** 0.7 * force;
  });
}

/** The shell cracks three times, and somebody says hello. */
export function hatch(rate: number): Float32Array {
  const tape = new Tape(rate, 1.15);
  for (const [i, at] of [0, 0.1, 0.17].entries())
    knock(tape, at, [1000 + i * 260, 2100 + i * 300], 0.004, 0.5 + i * 0.15);
  chirp(tape, 0.28, 0.22, 'c5 f5 a5', 0.5);
  chirp(tape, 0.54, 0.4, 'f5 c6 d6 a5', 0.6);
  room(tape, 0.2);
  return finish(tape, 0.15);
}

/** Notes one after the other, on wood and iron. */
function run(tape: Tape, notes: string, gap: number, force = 0.5): void {
  for (const [i, note] of notes.split(' ').entries()) {
    marimba(tape, i * gap, pitchOf(note), 0, force);
    kalimba(tape, i * gap, pitchOf(note), 0, force * 0.7);
  }
}

/** Up the stairs, and a look from the top. */
export function levelUp(rate: number): Float32Array {
  const tape = new Tape(rate, 1.25);
  run(tape, 'f5 g5 a5 c6', 0.07);
  for (const note of ['a5', 'c6', 'f6']) kalimba(tape, 0.3, pitchOf(note), 0, 0.45);
  for (const [i, note] of ['c7', 'f6', 'a6'].entries()) bells(tape, 0.38 + i * 0.07, pitchOf(note), 0, 0.1);
  room(tape, 0.3);
  return finish(tape, 0.14);
}

/** Something for you. Two notes only: several at once stay in tune. */
export function reward(rate: number, take = 0): Float32Array {
  const tape = new Tape(rate, 0.6);
  run(tape, ['f5 c6', 'g5 d6', 'a5 f6'][take], 0.08);
  bells(tape, 0.08, pitchOf(['c7', 'd7', 'c7'][take]), 0, 0.1);
  room(tape, 0.25);
  return finish(tape, 0.11);
}

/** Three quick ones and a long one: the fight is won. */
export function win(rate: number): Float32Array {
  const tape = new Tape(rate, 1.9);
  for (const at of [0, 0.13, 0.26]) {
    for (const note of ['c5', 'a5']) marimba(tape, at, pitchOf(note), 0, 0.4);
    drum(tape, at, 220, 0, 0.2);
  }
  drum(tape, 0.39, 160, 0, 0.5);
  bass(tape, 0.39, pitchOf('f3'), 0.6, 0.2);
  for (const note of ['f5', 'a5', 'c6']) marimba(tape, 0.39, pitchOf(note), 0, 0.45);
  flute(tape, 0.39, pitchOf('c6'), 0.18, 0.2);
  flute(tape, 0.62, pitchOf('f6'), 0.55, 0.2);
  for (const [i, note] of ['f6', 'a6', 'c7'].entries()) bells(tape, 0.62 + i * 0.07, pitchOf(note), 0, 0.12);
  room(tape, 0.35);
  return finish(tape, 0.15);
}

/** Down the stairs, each step more tired, and a soft landing: no harm done. */
export function lose(rate: number): Float32Array {
  const tape = new Tape(rate, 1.6);
  for (const [i, note] of ['c6', 'a5', 'g5'].entries()) {
    marimba(tape, i * (0.17 + i * 0.02), pitchOf(note), 0, 0.5 - i * 0.06);
    flute(tape, i * (0.17 + i * 0.02), pitchOf(note) / 2, 0.1, 0.16);
  }
  for (const note of ['f4', 'd5', 'f5']) kalimba(tape, 0.66, pitchOf(note), 0, 0.4);
  bass(tape, 0.66, pitchOf('b2b'), 0.35, 0.16);
  room(tape, 0.3);
  return finish(tape, 0.12);
}
