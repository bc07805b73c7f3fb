import { bass, kalimba, marimba, shaker, uke } from './instruments';
import { line, type Note, type Piece } from './score';

/**
 * A stroll through the park: an easy tune with long breaths, a second part that looks up, and the tune again with company.
 * Four times eight bars.
 */
const tune =
  'a4 c5/2 d5/2 c5 - | f5/2 d5/2 c5 a4 - | b4b/2 c5/2 d5 f5 d5 | c5*2 -*2 |' +
  'a4 c5/2 d5/2 f5 - | e5/2 d5/2 c5 e5 - | d5/2 c5/2 b4b/2 a4/2 g4 b4b |';
const open = 'a4/2 g4*1.5 -*2';
const closed = 'g4/2 f4*1.5 -*2';

const second =
  'd5*1.5 f5/2 g5 f5 | e5 g5 -*2 | c5*1.5 e5/2 a5 g5 | f5*2 -*2 |' +
  'b4b d5/2 g5/2 f5 d5 | c5 e5/2 g5/2 e5*2 | f5/2 e5/2 c5/2 a4/2 c5*2 | - g4/2 a4/2 b4b/2 c5/2 d5/2 e5/2';

/** What joins in the last time, below the tune. */
const company =
  'f4 a4/2 b4b/2 a4 - | d5/2 b4b/2 a4 f4 - | g4/2 a4/2 b4b d5 b4b | e4*2 g4/2 a4/2 g4 |' +
  'f4 a4/2 b4b/2 d5 - | c5/2 a4/2 a4 c5 - | b4b/2 a4/2 g4/2 f4/2 e4 g4 | e4/2 c4*1.5 -*2';

type Chord = readonly [root: string, fifth: string, ...notes: string[]];
const F: Chord = ['f2', 'c3', 'a3', 'c4', 'f4'];
const Dm: Chord = ['d2', 'a2', 'a3', 'd4', 'f4'];
const Bb: Chord = ['b2b', 'f2', 'b3b', 'd4', 'f4'];
const C: Chord = ['c3', 'g2', 'g3', 'c4', 'e4'];
const C7: Chord = ['c3', 'g2', 'b3b', 'c4', 'e4'];
const Am: Chord = ['a2', 'e2', 'a3', 'c4', 'e4'];
const Gm: Chord = ['g2', 'd3', 'g3', 'b3b', 'd4'];

const begin = [F, Dm, Bb, C, F, Am];
const home = [...begin, C7, F];
const bars = [...begin, Bb, C, ...home, Bb, C, Am, Dm, Gm, C, F, C7, ...home];

const each = (draw: (chord: Chord, bar: number) => Note[]) => bars.flatMap((chord, bar) => draw(chord, bar));

/** Broken chords that rock; every fourth bar they rest on their way. */
const rocking = each(([, , low, middle, high], bar) => {
  const figure =
    bar % 4 === 3
      ? `${low}/2 ${middle}/2 ${high} ${middle}*2`
      : `${low}/2 ${high}/2 ${middle}/2 ${high}/2 ${low}/2 ${high}/2 ${middle}/2 ${high}/2`;
  return line(figure, bar * 4, 0.8);
});

const strums = each(([, , ...notes], bar) => {
  const chord = notes.join('+');
  return bar < 8 ? [] : line(`- ${chord}/2 -/2 - ${chord}/2 ${bar % 2 ? `${chord}/2` : '-/2'}`, bar * 4, 0.8);
});

const roots = each(([root, fifth], bar) =>
  line(bar % 4 === 3 ? `${root}*3 -` : `${root}*1.5 -/2 ${fifth}*1.5 ${root}/2`, bar * 4),
);

const seeds = bars.flatMap((_, bar) =>
  bar < 4
    ? []
    : Array.from(
        { length: 8 },
        (_, i): Note => ({ at: bar * 4 + i / 2, beats: 0.5, pitch: 1, force: [0.5, 0.3, 1, 0.35][i % 4] }),
      ),
);

export const park: Piece = {
  tempo: 92,
  beats: bars.length * 4,
  swing: 0.05,
  wet: 0.32,
  voices: [
    {
      instrument: kalimba,
      volume: 0.62,
      notes: [...line(tune + open), ...line(tune + closed, 32), ...line(tune + closed, 96)],
    },
    { instrument: marimba, volume: 0.74, notes: [...line(second, 64), ...line(company, 96, 0.55)] },
    { instrument: marimba, volume: 0.24, notes: rocking },
    { instrument: uke, volume: 0.36, notes: strums },
    { instrument: bass, volume: 0.5, notes: roots },
    { instrument: shaker, volume: 0.2, notes: seeds },
  ],
};
