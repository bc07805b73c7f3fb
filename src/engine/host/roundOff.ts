/** Up to `edge`, a sound stays as it is; whatever is louder ends below `most`. */
const edge = 0.7;
const most = 0.89;
/** How loud all sounds may be together; a shaper takes nothing above 1. */
const highest = 4;

/** The way out of a context for everything that sounds there: together, sounds would break at the device's limit. */
export function roundOff(context: BaseAudioContext): AudioNode {
  const entrance = context.createGain();
  entrance.gain.value = 1 / highest;
  const shaper = context.createWaveShaper();
  shaper.curve = Float32Array.from({ length: 1601 }, (_, i) => soften((i / 800 - 1) * highest));
  entrance.connect(shaper).connect(context.destination);
  return entrance;
}

function soften(sample: number): number {
  const over = Math.abs(sample) - edge;
  return over <= 0 ? sample : Math.sign(sample) * (edge + (most - edge) * Math.tanh(over / (most - edge)));
}
