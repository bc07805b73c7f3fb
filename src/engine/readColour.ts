/** Red, green and blue as one number, and alpha from 0 to 1. The "#" may lack. */
export function readColour(text: string): [number, number] {
  const digits = text.replace('#', '');
  const alpha = digits.length > 6 ? Number.parseInt(digits.slice(6, 8), 16) / 255 : 1;
  return [Number.parseInt(digits.slice(0, 6), 16) || 0, alpha];
}
