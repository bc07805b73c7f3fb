/** Samples a second. Nothing here rings above 10 kHz: half of the usual rate is enough, and halves files, memory and work. */
export const soundRate = 22050;

/** A sound that the world's build computes. */
export interface SoundDef {
  /** Address without extension, for instance "sound/click". */
  name: string;
  /** Music: starts over without a gap for as long as it is wanted. */
  loops?: boolean;
  /** Samples from -1 to 1 at the given rate. */
  render: (rate: number) => Float32Array;
}

/** Music is long, so it comes in the one packed kind that every host can play. */
export const soundAddress = ({ name, loops }: SoundDef) => `${name}.${loops ? 'mp3' : 'wav'}`;
