import { sha1 as digest } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

/** The digest that login records and requests are checked with. */
export class sha1 {
  /** 40 lower-case hexadecimal digits; of a text, its UTF-8 bytes count. */
  static hash(data: string | Uint8Array): string {
    return bytesToHex(digest(typeof data === 'string' ? new TextEncoder().encode(data) : data));
  }
}
