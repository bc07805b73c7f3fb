import { sha1 as digest } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

/**
 * Each digest begins as a copy of this one, which lives for good: when memory is cleared while there is none of its kind, browsers
 * forget the fast code that they have made for it. Signing a park's upload then takes thirty times longer, in one frame.
 */
const blank = digest.create();

/** The digest that login records and requests are checked with. */
export class sha1 {
  /** 40 lower-case hexadecimal digits; of a text, its UTF-8 bytes count. */
  static hash(data: string | Uint8Array): string {
    const bytes = typeof data === 'string' ? new TextEncoder().encode(data) : data;
    return bytesToHex(blank.clone().update(bytes).digest());
  }
}
