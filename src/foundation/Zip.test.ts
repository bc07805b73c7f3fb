/*
 * Checks `Zip` against Node's own zlib, so that an error made alike in writing and reading can't
 * cancel itself out, and the digest and encoding against known results.
 */
import { deflateSync, inflateSync } from 'node:zlib';
import { describe, expect, it } from 'vitest';
import { Base64 } from './ferrun/Base64';
import { sha1 } from './ferrun/sha1';
import { Zip } from './Zip';

describe('Zip', () => {
  // Holds characters of one, two, three and four bytes in UTF-8.
  const value = { text: 'aé公园🦕', list: [1, null] };

  it('reads zlib streams as bytes, text and JSON', () => {
    const stream = deflateSync(JSON.stringify(value));
    expect(Zip.inflate2json(stream)).toEqual(value);
    // A Node buffer may be a window into a larger shared one, so just its own stretch is cut out.
    expect(Zip.inflate2text(stream.buffer.slice(stream.byteOffset, stream.byteOffset + stream.length))).toBe(
      JSON.stringify(value),
    );
  });

  it('writes streams as lists of bytes', () => {
    const text = Zip.deflateToArrayString(value);
    expect(inflateSync(Uint8Array.from(text.split(','), Number)).toString()).toBe(JSON.stringify(value));
    expect(Zip.inflateFromArrayString(text)).toBe(JSON.stringify(value));
  });

  it('throws at damaged streams', () => {
    const stream = deflateSync(JSON.stringify(value));
    // The stream breaks off before its end, which must throw instead of giving partial data.
    expect(() => Zip.inflate2Buff(stream.subarray(0, 20))).toThrow();
    expect(() => Zip.inflate2Buff(new Uint8Array([1, 2, 3]))).toThrow();
  });
});

describe('digest and encoding', () => {
  it('match their standards', () => {
    expect(sha1.hash('abc')).toBe('a9993e364706816aba3e25717850c26c9cd0d89d');
    expect(sha1.hash(new TextEncoder().encode('abc'))).toBe(sha1.hash('abc'));
    expect([Base64.encode('公园+'), Base64.encode(null)]).toEqual([Buffer.from('公园+').toString('base64'), '']);
  });
});
