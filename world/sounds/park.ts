import { bass, drum, flute, kalimba, marimba, shaker, uke, woodblock } from './instruments';
import { line, type Note, type Piece, pitchOf } from './score';

/**
 * A stroll through the park. The tune is two steps, a hop and a look back. It is told twice, by the thumbs and by the flute; the
 * rest of the way is for looking at things. Whoever comes in hears four bars first in which it is only tried.
 */
type Chord = readonly [root: string, low: string, middle: string, high: string];
const F: Chord = ['f3', 'c4', 'f4', 'a4'];
const FonA: Chord = ['a2', 'c4', 'f4', 'a4'];
const ConE: Chord = ['e3', 'c4', 'e4', 'g4'];
const Dm: Chord = ['d3', 'c4', 'f4', 'a4'];
const Bb: Chord = ['b2b', 'd4', 'f4', 'a4'];
const BbonF: Chord = ['f3', 'd4', 'f4', 'b4b'];
const Gm: Chord = ['g2', 'd4', 'f4', 'b4b'];
const Am: Chord = ['a2', 'c4', 'e4', 'g4'];
const C: Chord = ['c3', 'd4', 'g4', 'b4b'];

const gate = [F, BbonF, F, C];
const path = [F, ConE, Dm, Bb, FonA, Gm, C, F];
const pond = [Bb, Am, Gm, F, Bb, C, Dm, C];
const bars = [...gate, ...path, ...path, ...pond, ...gate, ...path];
/** Where the parts begin, in beats. */
const [first, second, water, rest, homeward] = [4, 12, 20, 28, 32].map((bar) => bar * 4);

/** Somebody tries the first notes, at the gate. */
const hum = '-*6 f5/2 -/2 g5 | -*5 f5/2 -/2 g5/2 c6*1.5';

const steps =
  'f5/2 -/2 g5/2 c6*1.5 - | - a5/2 g5/2 e5/2 g5*1.5 | d5/2 -/2 e5/2 a5*1.5 - | - f5/2 d5/2 c5/2 d5*1.5 |' +
  'f5/2 -/2 g5/2 c6*1.5 - | - b5b/2 a5/2 g5/2 d5*1.5 |';
const arrives = 'c5/2 d5/2 f5 g5/2 d5*1.5 | f5*2 -*2';
const looksUp = 'c5/2 d5/2 f5 a5/2 g5*1.5 | - a5/2 c6/2 f5*2';

const reeds =
  'd5*3 -/2 c5/2 | e5*3 - | d5*1.5 b4b/2 g4*2 | a4*3 - | f5*3 -/2 e5/2 | g5*3 - | a5*1.5 g5/2 f5 d5 | e5*2 c5*2';
/** What hops about between the reeds. */
const frogs = '-*6 c6/2 a5/2 g5 | -*6 a5/2 f5/2 g5 | -*6 d6/2 c6/2 g5 | -*6 e5/2 g5/2 b5b';

const tired = 'f5/2 -/2 g5/2 c6*1.5 - | -*4 | d5/2 -/2 e5/2 a5*1.5 - | -*4 | f5/2 -/2 g5/2 c6*1.5 -';
const echo = '-*5.5 a5/2 g5*2 | -*5.5 f5/2 d5*2 | -*5.5 d5/2 b5b*2 | a5*1.5 g5/2 d5*2 | c5*3 -';

const each = (from: number, to: number, draw: (chord: Chord, bar: number) => string, force = 1) =>
  bars.flatMap((chord, bar) => (bar * 4 < from || bar * 4 >= to ? [] : line(draw(chord, bar), bar * 4, force)));
const end = bars.length * 4;

/** Three, three and two: it rocks, but never marches. By the pond it hardly moves. */
const rocking = each(0, end, ([, low, middle, high], bar) => {
  if (bar * 4 >= water && bar * 4 < rest) return `${low}*1.5 ${middle}*1.5 ${high}`;
  return bar % 2 ? `${low} -/2 ${high}*1.5 ${middle}` : `${low} ${middle}/2 ${high} ${low}/2 ${middle}/2 ${high}/2`;
});

const strum = ([, ...notes]: Chord, bar: number) => {
  const chord = notes.join('+');
  return bar % 2 ? `- ${chord}/2 -*1.5 ${chord}/2 ${chord}/2` : `- ${chord}/2 -*1.5 ${chord}`;
};

const roots = each(0, end, ([root], bar) => (bar % 2 ? `${root}*2.5 -/2 ${root}` : `${root}*3 -`));

const beats = (from: number, to: number, pattern: readonly number[], pitch: number): Note[] =>
  Array.from({ length: (to - from) * 2 }, (_, i) => ({
    at: from + i / 2,
    beats: 0.5,
    pitch,
    force: pattern[i % pattern.length],
  })).filter(({ force }) => force);

export const park: Piece = {
  tempo: 92,
  beats: end,
  swing: 0.07,
  wet: 0.3,
  voices: [
    {
      instrument: kalimba,
      volume: 0.46,
      notes: [
        ...line(hum, 0, 0.7),
        ...line(steps + arrives, first),
        ...line(frogs, water, 0.6),
        ...line(hum, rest, 0.6),
      ],
    },
    {
      instrument: flute,
      volume: 0.32,
      notes: [...line(steps + looksUp, second), ...line(reeds, water), ...line(echo, homeward)],
    },
    { instrument: marimba, volume: 0.66, notes: line(tired, homeward) },
    { instrument: marimba, volume: 0.5, notes: rocking },
    { instrument: uke, volume: 0.36, notes: [...each(second, rest, strum, 0.8), ...each(homeward, end, strum, 0.7)] },
    { instrument: bass, volume: 0.28, notes: roots },
    { instrument: drum, volume: 0.38, notes: beats(second, rest, [1, 0, 0, 0.6, 0, 0, 0.8, 0], 170) },
    { instrument: woodblock, volume: 0.55, notes: beats(water, rest, [0, 0, 1, 0, 0, 0.6, 0, 0], pitchOf('g5')) },
    { instrument: shaker, volume: 0.4, notes: beats(second, rest, [0.5, 0.3, 1, 0.35], 1) },
  ],
};
