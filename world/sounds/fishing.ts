import { bass, bells, flute, kalimba } from './instruments';
import { line, type Note, type Piece } from './score';

/** On the water, in three: broken chords like small waves, and a flute from the other shore. Thirty-two bars. */
type Chord = readonly [root: string, a: string, b: string, c: string, d: string];
const G: Chord = ['g2', 'd4', 'g4', 'b4', 'd5'];
const Em: Chord = ['e2', 'b3', 'e4', 'g4', 'b4'];
const C: Chord = ['c2', 'c4', 'e4', 'g4', 'd5'];
const D: Chord = ['d2', 'a3', 'd4', 'f4#', 'a4'];
const Bm: Chord = ['b2', 'b3', 'd4', 'f4#', 'a4'];
const Am: Chord = ['a2', 'a3', 'c4', 'e4', 'g4'];

const calm = [G, Em, C, D, G, Bm, C, D];
const deep = [Em, Bm, C, G, Am, Em, C, D];
const bars = [...calm, ...calm, ...deep, ...calm];

const waves = bars.flatMap(([, a, b, c, d], bar) =>
  line(
    bar % 2 ? `${a}/2 ${c}/2 ${d}/2 ${c}/2 ${b}` : `${a}/2 ${b}/2 ${c}/2 ${d}/2 ${c}/2 ${b}/2`,
    bar * 3,
    bar % 4 === 3 ? 0.7 : 0.85,
  ),
);
const roots = bars.flatMap(([root], bar) => line(`${root}*2.5 -/2`, bar * 3));

const song = 'd5*2 b4 | g4*3 | e5*1.5 d5/2 c5 | a4*3 | b4*2 d5 | f5#*2 e5 | e5 d5 c5 | a4*2 - |';
const answer = 'b4*2 e5 | d5*3 | c5*1.5 e5/2 g5 | d5*3 | c5*2 e5 | b4*2 g4 | a4 c5 e5 | d5*2 - |';

/** Drops that fall off the line, each bar elsewhere. */
const drops: Note[] = bars.flatMap((chord, bar) => {
  const place = (bar * 7) % 5;
  return bar % 3 === 1 ? [] : line(`${chord[4].replace(/\d/, '6')}/2`, bar * 3 + place / 2, 0.5 + ((bar * 3) % 5) / 10);
});

export const fishing: Piece = {
  tempo: 78,
  beats: bars.length * 3,
  wet: 0.5,
  voices: [
    { instrument: kalimba, volume: 0.4, notes: waves },
    { instrument: flute, volume: 0.5, notes: [...line(song, 24), ...line(answer, 48), ...line(song, 72, 0.85)] },
    { instrument: bass, volume: 0.42, notes: roots },
    { instrument: bells, volume: 0.2, notes: drops },
  ],
};
