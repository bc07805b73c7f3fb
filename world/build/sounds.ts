import type { SoundDef } from '../format/sound';
import type { Output } from './output';

/** Music is long and soft: half the rate halves the download, and nobody hears it. */
const rateOf = (sound: SoundDef) => (sound.seconds > 5 ? 22050 : 44100);

/** Writes the sounds; they are computed anew only when the modules that make them change. */
export async function makeSounds(sounds: readonly SoundDef[], fingerprint: string, output: Output): Promise<void> {
  for (const sound of sounds) {
    const rate = rateOf(sound);
    await output.put(`${sound.name}.wav`, fingerprint, () => wav(sound.render(rate), rate));
  }
}

/** One channel of 16-bit samples in a WAV file. */
export function wav(samples: Float32Array, rate: number): Buffer {
  const bytes = samples.length * 2;
  const file = Buffer.alloc(44 + bytes);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + bytes, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(rate * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(bytes, 40);
  for (let i = 0; i < samples.length; i += 1) {
    file.writeInt16LE(Math.round(Math.max(-1, Math.min(1, samples[i])) * 32767), 44 + i * 2);
  }
  return file;
}
