/** A code that nobody can guess, since it is all by which a browser's player is known. */
export function newLoginCode(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint8Array(32)), (byte) => (byte % 36).toString(36));
  return `laya_${digits.join('')}`;
}
