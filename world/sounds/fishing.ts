import { bass, bells, flute, kalimba } from './instruments';
import { line, type Note, type Piece } from './score';

/** On the water, in three: broken chords like small waves, and a flute from the other shore. Thirty-two bars. */
type Chord = readonly [root: string, a: string, b: string, c: string, d: string];
const Bb: Chord = ['b2b', 'f4', 'b4b', 'd5', 'f5'];
const Gm: Chord = ['g2', 'd4', 'g4', 'b4b', 'd5'];
const Eb: Chord = ['e2b', 'e4b', 'g4', 'b4b', 'f5'];
const F: Chord = ['f2', 'c4', 'f4', 'a4', 'c5'];
const Dm: Chord = ['d3', 'd4', 'f4', 'a4', 'c5'];
const Cm: Chord = ['c3', 'c4', 'e4b', 'g4', 'b4b'];

const calm = [Bb, Gm, Eb, F, Bb, Dm, Eb, F];
const deep = [Gm, Dm, Eb, Bb, Cm, Gm, Eb, F];
const bars = [...calm, ...calm, ...deep, ...calm];

const waves = bars.flatMap(([, a, b, c, d], bar) =>
  line(
    bar % 2 ? `${a}/2 ${c}/2 ${d}/2 ${c}/2 ${b}` : `${a}/2 ${b}/2 ${c}/2 ${d}/2 ${c}/2 ${b}/2`,
    bar * 3,
    bar % 4 === 3 ? 0.7 : 0.85,
  ),
);
const roots = bars.flatMap(([root], bar) => line(`${root}*2.5 -/2`, bar * 3));

const song = 'f5*2 d5 | b4b*3 | g5*1.5 f5/2 e5b | c5*3 | d5*2 f5 | a5*2 g5 | g5 f5 e5b | c5*2 - |';
const answer = 'd5*2 g5 | f5*3 | e5b*1.5 g5/2 b5b | f5*3 | e5b*2 g5 | d5*2 b4b | c5 e5b g5 | f5*2 - |';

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
    { instrument: flute, volume: 0.42, notes: [...line(song, 24), ...line(answer, 48), ...line(song, 72, 0.85)] },
    { instrument: bass, volume: 0.26, notes: roots },
    { instrument: bells, volume: 0.5, notes: drops },
  ],
};
