import { deflate, inflate } from 'pako';

/** Reads and writes zlib streams. Damaged input throws. */
export class Zip {
  static inflate2Buff(compressed: Uint8Array | ArrayBuffer): Uint8Array {
    return inflate(new Uint8Array(compressed));
  }

  static inflate2text(compressed: Uint8Array | ArrayBuffer): string {
    return new TextDecoder().decode(Zip.inflate2Buff(compressed));
  }

  // biome-ignore lint/suspicious/noExplicitAny: its reader knows what the file holds
  static inflate2json(compressed: Uint8Array | ArrayBuffer): any {
    return JSON.parse(Zip.inflate2text(compressed));
  }

  /** Any value as compressed bytes, written in decimal with commas. */
  static deflateToArrayString(value: unknown): string {
    return deflate(new TextEncoder().encode(JSON.stringify(value))).join(',');
  }

  /** The JSON text behind `deflateToArrayString`. */
  static inflateFromArrayString(text: string): string {
    return Zip.inflate2text(Uint8Array.from(text.split(','), Number));
  }
}
