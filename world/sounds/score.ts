import { dice } from '../art/draw/shapes';
import type { Instrument } from './instruments';
import { room, settle, Tape } from './tape';

const steps: Record<string, number> = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 };

/** Hertz of a note such as "a4", "b3b" (flat) or "f5#". */
export function pitchOf(note: string): number {
  const [, letter, octave, sign] = /^([a-g])(\d)([b#]?)$/.exec(note) ?? [];
  if (!letter) throw new Error(`"${note}" is no note`);
  const key = steps[letter] + Number(octave) * 12 + (sign === '#' ? 1 : sign === 'b' ? -1 : 0);
  return 440 * 2 ** ((key - steps.a - 4 * 12) / 12);
}

export interface Note {
  /** Beats from the piece's beginning. */
  at: number;
  beats: number;
  pitch: number;
  force: number;
}

/**
 * A line of notes: "a4 c5/2 -/2 e5+g5*3" is a quarter a, half a beat of c, half a beat of silence, and e with g for three beats.
 * Bars may be marked with "|", which is only for the eye.
 */
export function line(text: string, from = 0, force = 1): Note[] {
  const notes: Note[] = [];
  let at = from;
  for (const word of text.split(/[\s|]+/).filter(Boolean)) {
    const [, names, kind, count] = /^([^*/]+)(?:([*/])([\d.]+))?$/.exec(word) ?? [];
    const beats = kind === '*' ? Number(count) : kind === '/' ? 1 / Number(count) : 1;
    if (names !== '-') {
      for (const name of names.split('+')) notes.push({ at, beats, pitch: pitchOf(name), force });
    }
    at += beats;
  }
  return notes;
}

export interface Voice {
  instrument: Instrument;
  notes: readonly Note[];
  volume: number;
}

export interface Piece {
  /** Beats a minute. */
  tempo: number;
  beats: number;
  voices: readonly Voice[];
  /** How late every second half of a beat comes, as a part of the beat. */
  swing?: number;
  wet?: number;
}

export const secondsOf = ({ tempo, beats }: Piece) => (beats * 60) / tempo;

/** How loud music is; it lies below everything that happens. */
const musicLevel = 0.062;

/** Plays a piece that goes round without a seam. Players are never quite together, nor equally strong. */
export function perform(piece: Piece, rate: number): Float32Array {
  const tape = new Tape(rate, secondsOf(piece), true);
  const beat = 60 / piece.tempo;
  const human = dice(piece.tempo * 31 + piece.beats);
  for (const { instrument, notes, volume } of piece.voices) {
    for (const { at, beats, pitch, force } of notes) {
      const half = Math.abs((at % 1) - 0.5) < 0.01 ? (piece.swing ?? 0) : 0;
      const start = (at + half) * beat + (human() - 0.5) * 0.012;
      instrument(tape, start, pitch, beats * beat * 0.94, force * volume * (0.88 + human() * 0.24));
    }
  }
  room(tape, piece.wet ?? 0.3, true);
  return settle(tape.samples, rate, musicLevel, secondsOf(piece));
}
