import { bass, drum, flute, marimba, shaker, uke, woodblock } from './instruments';
import { line, type Note, type Piece, pitchOf } from './score';

/** A fight among friends: a bass that stalks, drums that push, and a cheeky tune. Four times eight bars. */
type Chord = readonly [root: string, fifth: string, ...notes: string[]];
const Dm: Chord = ['d2', 'a2', 'a3', 'd4', 'f4'];
const C: Chord = ['c2', 'g2', 'g3', 'c4', 'e4'];
const Bb: Chord = ['b2b', 'f2', 'b3b', 'd4', 'f4'];
const A: Chord = ['a2', 'e2', 'a3', 'c4#', 'e4'];
const Gm: Chord = ['g2', 'd2', 'g3', 'b3b', 'd4'];
const F: Chord = ['f2', 'c2', 'a3', 'c4', 'f4'];

const stalk = [Dm, Dm, C, C, Bb, Bb, A, A];
const charge = [Gm, Gm, Dm, Dm, Bb, C, A, A];
const pride = [F, C, Dm, Bb, F, C, Bb, A];
const bars = [...stalk, ...stalk, ...charge, ...pride];

const prowl = bars.flatMap(([root, fifth], bar) =>
  line(
    bar % 4 === 3
      ? `${root}/2 -/2 ${root}/2 ${root}/2 ${fifth} ${root}/2 ${fifth}/2`
      : `${root}/2 -/2 ${root}/2 ${fifth}/2 - ${root}/2 ${fifth}/2`,
    bar * 4,
  ),
);

/** The bass walks in alone. Since no phone gives that, somebody on tiptoe follows it, high up, from d down to a. */
const tiptoe = prowl
  .filter(({ at }) => at < 32)
  .map((note) => ({ ...note, pitch: note.pitch * (note.pitch < 100 ? 8 : 4), force: 0.7 }));

const stabs = bars.flatMap(([, , ...notes], bar) => {
  const chord = notes.join('+');
  return line(bar % 2 ? `- ${chord}/2 -/2 -/2 ${chord}/2 -` : `-/2 ${chord}/2 - - ${chord}/2 -/2`, bar * 4, 0.8);
});

const cheeky =
  'd5/2 -/2 d5/2 f5/2 e5/2 d5/2 a4 | d5/2 -/2 f5/2 g5/2 a5 - | g5/2 -/2 e5/2 c5/2 g4/2 c5/2 e5 | g5/2 e5/2 c5 -*2 |' +
  'f5/2 -/2 d5/2 b4b/2 f4/2 b4b/2 d5 | f5/2 d5/2 f5/2 a5/2 g5 f5 | e5/2 -/2 c5#/2 e5/2 a5/2 g5/2 e5 | a4/2 c5#/2 e5 -*2 |';
const chase =
  'g5 b5b/2 a5/2 g5 d5 | g5/2 a5/2 b5b -*2 | f5 a5/2 g5/2 f5 d5 | a4/2 d5/2 f5 -*2 |' +
  'd5/2 f5/2 b5b a5 f5 | e5/2 g5/2 c6 b5b g5 | a5/2 g5/2 e5/2 c5#/2 a4 c5# | e5*2 -*2 |';
/** Long notes over the last part: somebody will win. */
const horn = 'a5*3 c6 | g5*4 | f5*3 a5 | d5*4 | a5*3 c6 | g5*2 e5*2 | f5*2 d5*2 | e5*3 - |';

/** The chords of the last part, an octave higher and out of breath. */
const gallop = pride.flatMap(([, , ...notes], bar) => {
  const [a, b, c] = notes.map((note) => note.replace(/\d/, (octave) => String(Number(octave) + 1)));
  return line(`${a}/2 ${b}/4 ${c}/4 ${b}/2 ${c}/2 ${a}/2 ${b}/4 ${c}/4 ${b}/2 ${a}/2`, 96 + bar * 4, 0.5);
});

const beats = (pattern: readonly number[], pitch: number, from = 0): Note[] =>
  bars.flatMap((_, bar) =>
    bar < from ? [] : pattern.flatMap((force, i) => (force ? [{ at: bar * 4 + i / 2, beats: 0.5, pitch, force }] : [])),
  );
/** A roll that leads into the next part. */
const rolls: Note[] = [7, 15, 23, 31].flatMap((bar) =>
  [2, 2.5, 3, 3.25, 3.5, 3.75].map((beat, i) => ({
    at: bar * 4 + beat,
    beats: 0.25,
    pitch: 200 - i * 10,
    force: 0.4 + i * 0.09,
  })),
);

export const battle: Piece = {
  tempo: 116,
  beats: bars.length * 4,
  wet: 0.24,
  voices: [
    { instrument: marimba, volume: 0.52, notes: [...tiptoe, ...line(cheeky, 32), ...line(chase, 64), ...gallop] },
    { instrument: flute, volume: 0.45, notes: line(horn, 96) },
    { instrument: uke, volume: 0.44, notes: stabs },
    { instrument: bass, volume: 0.3, notes: prowl },
    { instrument: drum, volume: 0.6, notes: [...beats([1, 0, 0, 0.5, 0.9, 0, 0.35, 0], 120), ...rolls] },
    { instrument: woodblock, volume: 0.65, notes: beats([0, 0, 1, 0, 0, 0, 0.8, 0.5], pitchOf('g5'), 4) },
    { instrument: shaker, volume: 0.42, notes: beats([0.6, 0.4, 1, 0.4, 0.6, 0.4, 1, 0.5], 1) },
  ],
};
