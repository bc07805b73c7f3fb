/** A sound that the world's build computes. */
export interface SoundDef {
  /** Address without extension, for instance "sound/click". */
  name: string;
  seconds: number;
  /** Samples from -1 to 1 at the given rate. */
  render: (rate: number) => Float32Array;
}
