/** The triangles of so many rectangles, whose corners follow each other clockwise. */
export function quadIndices(count: number): Uint32Array {
  return Uint32Array.from({ length: count * 6 }, (_, i) => Math.floor(i / 6) * 4 + [0, 1, 2, 0, 2, 3][i % 6]);
}
