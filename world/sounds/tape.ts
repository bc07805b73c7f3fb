import { dice } from '../art/draw/shapes';

/** Samples under construction. Whatever is played on a loop runs over its end into its beginning. */
export class Tape {
  readonly samples: Float32Array;

  constructor(
    readonly rate: number,
    seconds: number,
    private readonly _loops = false,
  ) {
    this.samples = new Float32Array(Math.round(rate * seconds));
  }

  /** Adds a sound from a moment on; `wave` answers the sample at a time since then. */
  add(at: number, seconds: number, wave: (time: number) => number): void {
    const { samples, rate } = this;
    const first = Math.round(at * rate);
    const count = Math.ceil(seconds * rate);
    for (let i = 0; i < count; i += 1) {
      const place = first + i;
      if (place >= samples.length && !this._loops) return;
      samples[((place % samples.length) + samples.length) % samples.length] += wave(i / rate);
    }
  }
}

/** Noise that is the same at every build. */
export function noise(seed: number): () => number {
  const random = dice(seed);
  return () => random() * 2 - 1;
}

/** Lets low notes through, a little less of everything above `cutoff` hertz. */
export function lowPass(cutoff: number, rate: number): (sample: number) => number {
  const share = 1 - Math.exp((-2 * Math.PI * cutoff) / rate);
  // An object keeps its figure in place; a variable would get a new one at each sample.
  const state = { held: 0 };
  return (sample) => {
    state.held += (sample - state.held) * share;
    return state.held;
  };
}

export function highPass(cutoff: number, rate: number): (sample: number) => number {
  const low = lowPass(cutoff, rate);
  return (sample) => sample - low(sample);
}

/** Rings at a frequency: what turns noise into wood, stone or a voice. */
export function resonator(frequency: number, width: number, rate: number): (sample: number) => number {
  const r = Math.exp((-Math.PI * width) / rate);
  const turn = 2 * r * Math.cos((2 * Math.PI * frequency) / rate);
  let [a, b] = [0, 0];
  return (sample) => {
    const next = (1 - r) * sample + turn * a - r * r * b;
    [b, a] = [a, next];
    return next;
  };
}

/** Seconds that an echo of the room needs to die away. */
const lingering = 1.1;

/**
 * A small wooden room: echoes that grow denser and darker. It answers nothing deep, which would only blur. A loop is run
 * through it twice, so that its beginning hears the end of the round before.
 */
export function room(tape: Tape, wet: number, loops = false): void {
  const { samples, rate } = tape;
  const delay = (seconds: number) => ({ line: new Float32Array(Math.round(seconds * rate)), at: 0 });
  const combs = [0.0293, 0.0323, 0.0359, 0.0389, 0.0421, 0.0457].map((seconds) => ({
    ...delay(seconds),
    dark: lowPass(4200, rate),
    back: 0.001 ** (seconds / lingering),
  }));
  const passes = [0.0127, 0.0083, 0.0051, 0.0019].map(delay);
  const high = highPass(300, rate);
  const echo = (sample: number): number => {
    const input = high(sample);
    let sum = 0;
    for (const comb of combs) {
      const heard = comb.line[comb.at];
      comb.line[comb.at] = input + comb.dark(heard) * comb.back;
      comb.at = (comb.at + 1) % comb.line.length;
      sum += heard;
    }
    for (const pass of passes) {
      const heard = pass.line[pass.at];
      const mixed = sum + heard * -0.6;
      pass.line[pass.at] = mixed;
      pass.at = (pass.at + 1) % pass.line.length;
      sum = heard + mixed * 0.6;
    }
    return sum * 0.2;
  };
  const dry = samples.slice();
  if (loops) for (const sample of dry.subarray(Math.max(0, dry.length - rate * 3))) echo(sample);
  for (let i = 0; i < dry.length; i += 1) samples[i] = dry[i] + echo(dry[i]) * wet;
}

/** How loud an ear finds the loudest stretch of `window` seconds, on a phone: its speaker gives nothing deep. */
export function loudness(samples: Float32Array, rate: number, window: number): number {
  const speaker = [highPass(350, rate), highPass(350, rate)];
  const length = Math.min(samples.length, Math.round(window * rate));
  const power = new Float64Array(samples).map((sample) => speaker[1](speaker[0](sample)) ** 2);
  let sum = 0;
  let most = 0;
  for (let i = 0; i < power.length; i += 1) {
    sum += power[i] - (i >= length ? power[i - length] : 0);
    most = Math.max(most, sum);
  }
  return Math.sqrt(most / length);
}

/** Brings a sound to the loudness that all share; what would still stick out is rounded off. */
export function settle(samples: Float32Array, rate: number, wanted: number, window = 0.1): Float32Array {
  const gain = wanted / Math.max(1e-6, loudness(samples, rate, window));
  const edge = 0.7;
  return samples.map((sample) => {
    const loud = sample * gain;
    const over = Math.abs(loud) - edge;
    return over <= 0 ? loud : Math.sign(loud) * (edge + (1 - edge) * Math.tanh(over / (1 - edge)) * 0.9);
  });
}

/**
 * Brings a short sound to its loudness, without the depths that only take room from the rest, and lets it go gently: a ring
 * that is cut off sounds choked.
 */
export function finish(tape: Tape, wanted: number): Float32Array {
  const samples = settle(tape.samples.map(highPass(130, tape.rate)), tape.rate, wanted);
  const first = Math.round(samples.length * 0.6);
  const rest = samples.length - first;
  return samples.map((sample, i) =>
    i < first ? sample : sample * Math.cos(((i - first + 1) / rest) * (Math.PI / 2)) ** 2,
  );
}
