import { highPass, lowPass, noise, resonator, type Tape } from './tape';

/** Plays one note: when, how high in hertz, how long in seconds, how strong from 0 to 1. */
export type Instrument = (tape: Tape, at: number, pitch: number, length: number, force: number) => void;

const tau = Math.PI * 2;
const attack = (time: number, seconds: number) => Math.min(1, time / seconds);

/** A sine that dies away, from one sample to the next; far quicker than asking for each sine. */
function ring(frequency: number, fade: number, rate: number): () => number {
  const turn = (tau * frequency) / rate;
  const loss = Math.exp(-1 / (fade * rate));
  const back = loss * loss;
  const on = 2 * loss * Math.cos(turn);
  // In an object, as in `lowPass`.
  const state = { now: 0, before: -Math.sin(turn) / loss };
  return () => {
    const next = on * state.now - back * state.before;
    state.before = state.now;
    state.now = next;
    return next;
  };
}

/** A struck bar: partials with their height, share and the time in which each dies away. */
function struck(
  partials: readonly (readonly [height: number, share: number, fade: number])[],
  long: number,
): Instrument {
  return (tape, at, pitch, _length, force) => {
    // High bars are short.
    const seconds = long * (330 / pitch) ** 0.45;
    const heard = partials
      .filter(([height]) => pitch * height < tape.rate * 0.45)
      // A hard blow brings out what lies above.
      .map(([height, share, fade]) => ({
        share: share * (height > 1 ? 0.4 + 0.6 * force : 1) * force,
        tone: ring(pitch * height, seconds * fade, tape.rate),
      }));
    tape.add(at, seconds * 5, (time) => {
      let sum = 0;
      for (const { share, tone } of heard) sum += tone() * share;
      return sum * attack(time, 0.002);
    });
  };
}

/** Rosewood bars over tubes: round and dry. */
export const marimba = struck(
  [
    [1, 1, 1],
    [3.99, 0.26, 0.24],
    [9.3, 0.09, 0.08],
  ],
  0.42,
);

/** Iron tongues on a box, plucked with the thumbs: they ring on. */
export const kalimba = struck(
  [
    [1, 1, 1],
    [1.003, 0.25, 0.9],
    [2.01, 0.18, 0.7],
    [5.43, 0.16, 0.16],
    [8.7, 0.06, 0.06],
  ],
  0.75,
);

export const bells = struck(
  [
    [1, 0.8, 1],
    [2.76, 0.3, 0.6],
    [5.4, 0.14, 0.3],
  ],
  0.6,
);

/**
 * A plucked bass. Small loudspeakers leave out its lowest partials; from the others the ear still makes up the note. It gives
 * way as soon as its note is over.
 */
export const bass: Instrument = (tape, at, pitch, length, force) => {
  const partials = [1, 0.7, 0.5, 0.36, 0.2, 0.1].map((share, i) => ({
    share,
    tone: ring(pitch * (i + 1), 1.4 / (i + 1), tape.rate),
  }));
  tape.add(at, length + 0.4, (time) => {
    let body = 0;
    for (const { share, tone } of partials) body += tone() * share;
    const held = time < length ? 1 : Math.exp(-(time - length) / 0.06);
    return body * force * held * attack(time, 0.006);
  });
};

/** A plucked string on a small guitar: noise that runs round a string and grows dull. */
export const uke: Instrument = (tape, at, pitch, length, force) => {
  const { rate } = tape;
  // Dulling saves half a sample; what is left over of the string's length is a filter's delay, or it would be out of tune.
  const period = rate / pitch + 0.5;
  const line = new Float32Array(Math.floor(period - 0.2));
  const rest = period - line.length;
  const tune = (1 - rest) / (1 + rest);
  const pluck = noise(Math.round(pitch * 7));
  const soft = lowPass(1500 + 2600 * force, rate);
  for (let i = 0; i < line.length; i += 1) line[i] = soft(pluck());
  const mean = line.reduce((sum, sample) => sum + sample, 0) / line.length;
  for (let i = 0; i < line.length; i += 1) line[i] -= mean;
  const loss = 0.5 ** (1 / (pitch * (0.22 + 60 / pitch)));
  let [place, dullBefore, tunedBefore] = [0, 0, 0];
  tape.add(at, length + 0.4, (time) => {
    const next = (place + 1) % line.length;
    const heard = line[place];
    const dull = (heard + line[next]) / 2;
    tunedBefore = tune * dull + dullBefore - tune * tunedBefore;
    dullBefore = dull;
    line[place] = tunedBefore * loss;
    place = next;
    const damp = time < length ? 1 : Math.exp(-(time - length) / 0.05);
    return heard * force * 2.4 * damp;
  });
};

/** A wooden flute, breathy and far away. */
export const flute: Instrument = (tape, at, pitch, length, force) => {
  const air = noise(Math.round(pitch));
  const pipe = resonator(pitch * 2, pitch * 0.5, tape.rate);
  let phase = 0;
  tape.add(at, length + 0.6, (time) => {
    const held = time < length ? attack(time, 0.09) : Math.exp(-(time - length) / 0.09);
    const sway = 1 + 0.005 * Math.sin(tau * 4.6 * time) * attack(time, 0.6);
    phase += (tau * pitch * sway) / tape.rate;
    const tone = Math.sin(phase) + 0.16 * Math.sin(phase * 2) + 0.07 * Math.sin(phase * 3);
    return (tone + pipe(air()) * 0.3) * held * force * 0.7;
  });
};

/** Seeds in a gourd; the pitch doesn't matter. */
export const shaker: Instrument = (tape, at, _pitch, _length, force) => {
  const grains = noise(Math.round(at * 977) + 3);
  const thin = highPass(4200, tape.rate);
  tape.add(at, 0.14, (time) => thin(grains()) * force * 4 * attack(time, 0.018) * Math.exp(-time / 0.028));
};

/** A hand drum: its skin gives way and comes back. The slap is what a phone gives of it. */
export const drum: Instrument = (tape, at, pitch, _length, force) => {
  const hand = noise(Math.round(at * 131) + 9);
  const dull = lowPass(1600, tape.rate);
  let phase = 0;
  tape.add(at, 0.7, (time) => {
    phase += (tau * pitch * (1 + 0.7 * Math.exp(-time / 0.03))) / tape.rate;
    const skin = Math.sin(phase) * Math.exp(-time / 0.14) + 0.4 * Math.sin(phase * 2.14) * Math.exp(-time / 0.07);
    return (skin + dull(hand()) * 1.6 * Math.exp(-time / 0.016)) * force * attack(time, 0.001);
  });
};

/** Small, thin and round, as coins are: over at once, since a dozen may land in half a second. */
export const disc = struck(
  [
    [1, 1, 1],
    [2.31, 0.35, 0.6],
    [3.87, 0.22, 0.35],
  ],
  0.16,
);

export const woodblock = struck(
  [
    [1, 1, 1],
    [2.6, 0.5, 0.6],
  ],
  0.05,
);
