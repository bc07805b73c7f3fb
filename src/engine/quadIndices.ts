const known: Uint32Array[] = [];

/** The triangles of so many rectangles, whose corners follow each other clockwise. All who ask share them. */
export function quadIndices(count: number): Uint32Array {
  known[count] ??= Uint32Array.from({ length: count * 6 }, (_, i) => Math.floor(i / 6) * 4 + [0, 1, 2, 0, 2, 3][i % 6]);
  return known[count];
}
