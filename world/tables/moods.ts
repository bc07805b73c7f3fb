import type { AICfg, AiMachine, AiState } from './types';

/** How much a vorn likes to do something, and how seldom it rests in between. */
interface Temper {
  stroll: number;
  look: number;
  graze: number;
  smile: number;
  cheer: number;
  /** Chance of a nap after a meal, against going on. */
  nap: number;
  rest: [least: number, most: number];
}

const calm: Temper = { stroll: 9, look: 4, graze: 4, smile: 2, cheer: 2, nap: 0.7, rest: [0.8, 3] };
/** The fire vorn can't sit still. */
const lively: Temper = { stroll: 12, look: 3, graze: 2, smile: 1, cheer: 5, nap: 0.5, rest: [0.6, 2] };

/** One action of the figure, played to its end. A figure that doesn't know it stands about for as long. */
const once = (anim: string, next: AiState['next']): AiState => ({ act: 'actor', anim, loop: 1, dur: 3, next });

/** What goes on in a vorn wherever it is. */
const moods = ({ look, graze, smile, cheer, nap, rest }: Temper, stroll: number): AiMachine => {
  const wish = [
    { value: 'walk', prob: stroll },
    { value: 'look', prob: look },
    { value: 'eat', prob: graze },
    { value: 'smile', prob: smile },
    { value: 'cheer', prob: cheer },
  ].filter(({ prob }) => prob > 0);
  return {
    idle: { act: 'actor', anim: 'idle', dur: rest, next: wish },
    look: once('look', ['idle', ...(stroll ? ['walk'] : [])]),
    eat: once('eat', [
      { value: 'eat', prob: 6 },
      { value: 'idle', prob: 4 },
      { value: 'smile', prob: 2 },
      { value: 'lie', prob: nap },
    ]),
    cheer: once('cheer', ['cheer', 'smile', 'smile']),
    // Closed eyes stay closed until they are opened.
    smile: { act: 'slot_skin', slot: 'eyes', skin: 'happy', dur: [0.8, 1.8], next: 'wake' },
    wake: { act: 'slot_skin', slot: 'eyes', skin: 'open', dur: 0.1, next: 'idle' },
    lie: once('lie', 'nap'),
    nap: { act: 'actor', anim: 'sleep', dur: [7, 16], next: 'rise' },
    rise: once('rise', 'look'),
  };
};

/** In a habitat. Whoever comes together soon goes ways of their own; some are glad first that somebody came. */
const stroller = (temper: Temper): AiMachine => ({
  _start: 'arrive',
  arrive: { act: 'actor', anim: 'idle', dur: [0.1, 2], next: ['walk', 'walk', 'walk', 'cheer', 'cheer'] },
  ...moods(temper, temper.stroll),
  walk: {
    act: 'walk',
    anim: 'walk',
    speed: [40, 70],
    // A few steps: in a full habitat whoever goes farther only paces up and down.
    dur: [1.4, 3.6],
    next: [
      { value: 'idle', prob: 5 },
      { value: 'look', prob: 2 },
      { value: 'eat', prob: 2 },
    ],
  },
});

/** Previews show the vorn mirrored on a small stage: there it stays where it stands. */
const poser = (temper: Temper): AiMachine => ({ _start: 'idle', ...moods({ ...temper, nap: 0 }, 0) });

export const aiCfg: AICfg = {
  // Species 100 alone has machines of its own.
  HabitatVorn: { SM0: stroller(calm), SM1: stroller(lively) },
  ParticularVorn: { SM0: poser(calm), SM1: poser(lively) },
};
