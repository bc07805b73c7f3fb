export class Base64 {
  /** The text's UTF-8 bytes in Base64. */
  static encode(text: string | null | undefined): string {
    const bytes = new TextEncoder().encode(text ?? '');
    return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
  }
}
