/** So many bytes a call take as arguments what no engine minds. */
const step = 8192;

export class Base64 {
  /** The text's UTF-8 bytes in Base64. */
  static encode(text: string | null | undefined): string {
    const bytes = new TextEncoder().encode(text ?? '');
    let binary = '';
    for (let i = 0; i < bytes.length; i += step) binary += String.fromCharCode(...bytes.subarray(i, i + step));
    return btoa(binary);
  }
}
