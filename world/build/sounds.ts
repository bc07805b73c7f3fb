import { Mp3Encoder } from '@breezystack/lamejs';
import { createOggEncoder } from 'wasm-media-encoders';
import { type SoundDef, soundAddress, soundRate } from '../format/sound';
import type { Output } from './output';
import { elsewhere } from './threads';

/**
 * Writes the sounds; they are computed anew only when the modules that make them change. Native shells ask for effects of another
 * kind.
 */
export async function makeSounds(sounds: readonly SoundDef[], fingerprint: string, output: Output): Promise<void> {
  const make = (address: string, { name }: SoundDef) =>
    output.put(address, fingerprint, () => elsewhere(import.meta.url, 'soundFile', name, address));
  const effects = sounds.filter(({ loops }) => !loops);
  await Promise.all([
    ...sounds.map((sound) => make(soundAddress(sound), sound)),
    ...effects.map((sound) => make(`${sound.name}.ogg`, sound)),
  ]);
}

const packers: Record<string, (samples: Float32Array, rate: number) => Uint8Array | Promise<Uint8Array>> = {
  mp3,
  wav,
  ogg,
};

/** One of the world's sounds, as a file of the kind that its address tells. */
export async function soundFile(name: string, address: string): Promise<Uint8Array> {
  const { sounds } = await import('../sounds/index');
  const sound = sounds.find((one) => one.name === name) as SoundDef;
  return packers[address.split('.').pop()!](sound.render(soundRate), soundRate);
}

const toWords = (samples: Float32Array) =>
  new Int16Array(samples.map((value) => Math.round(Math.max(-1, Math.min(1, value)) * 32767)));

/** Samples in a frame at this rate, and how many the encoder itself puts before the first. */
const frame = 576;
const encoderDelay = 576;
const kilobits = 48;

/**
 * One channel of a piece that starts over without a gap. It is packed with what comes before and after it when it loops; a
 * first, silent frame tells the player how much of that to leave out.
 */
export function mp3(samples: Float32Array, rate: number): Buffer {
  const words = toWords(samples);
  const around = frame * 3;
  // Firefox leaves out four frames at most, and the encoder adds some of its own.
  const behind = frame * 2;
  const turn = new Int16Array(words.length + around + behind);
  turn.set(words.subarray(-around));
  turn.set(words, around);
  turn.set(words.subarray(0, behind), around + words.length);
  const encoder = new Mp3Encoder(1, rate, kilobits);
  const packed = Buffer.concat([encoder.encodeBuffer(turn), encoder.flush()].map((part) => Buffer.from(part)));

  const frameBytes = (kilobits * 1000 * frame) / 8 / rate;
  const frames = Math.round(packed.length / frameBytes);
  const before = encoderDelay + around;
  const after = frames * frame - before - words.length;
  return Buffer.concat([cutMarks(packed, Math.floor(frameBytes), frames, before, after), packed]);
}

/**
 * The frame that players read for the length of a file, and for the samples that belong to no turn. Its places are those of one
 * channel.
 */
function cutMarks(packed: Buffer, bytes: number, frames: number, before: number, after: number): Buffer {
  const mark = Buffer.alloc(bytes);
  packed.copy(mark, 0, 0, 4);
  // Not lengthened by a byte, as some frames are.
  mark[2] &= ~2;
  mark.write('Info', 13);
  mark.writeUInt32BE(3, 17);
  mark.writeUInt32BE(frames, 21);
  mark.writeUInt32BE(packed.length + bytes, 25);
  mark.write('LAME3.100', 29);
  mark.writeUIntBE(before * 4096 + after, 50, 3);
  return mark;
}

/** One channel of 16-bit samples in a WAV file. */
function wav(samples: Float32Array, rate: number): Buffer {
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
  toWords(samples).forEach((word, i) => void file.writeInt16LE(word, 44 + i * 2));
  return file;
}

async function ogg(samples: Float32Array, rate: number): Promise<Buffer> {
  const encoder = await createOggEncoder();
  // Without a number it draws one, and each build would make other files.
  encoder.configure({ sampleRate: rate, channels: 1, vbrQuality: 3, oggSerialNo: 1 });
  // The encoder hands out its own memory, which the second call fills anew.
  return Buffer.concat([Buffer.from(encoder.encode([samples])), encoder.finalize()]);
}
