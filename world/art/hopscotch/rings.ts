type Place = readonly [column: number, row: number];

/** The corners of the board, which has six columns and rows, clockwise, and the places inside them. */
const corners: readonly { outer: Place; inner: Place }[] = [
  { outer: [0, 0], inner: [1, 1] },
  { outer: [5, 0], inner: [4, 1] },
  { outer: [5, 5], inner: [4, 4] },
  { outer: [0, 5], inner: [1, 4] },
];

/** A walk along the edge that goes on from its end to its start. Where a corner is cut off, it leads through the place inside. */
const ring = (...cut: number[]): Place[] =>
  corners.flatMap(({ outer, inner }, i) => {
    const [x, y] = outer;
    const [nextX, nextY] = corners[(i + 1) % corners.length].outer;
    const side = [1, 2, 3, 4].map((n): Place => [x + n * Math.sign(nextX - x), y + n * Math.sign(nextY - y)]);
    return [cut.includes(i) ? inner : outer, ...side];
  });

export const hopAreaSize = { width: 720, height: 640 };
const centreOf = ([column, row]: Place) => [70 + column * 116, 60 + row * 104] as const;

/** The shapes of the boards: where their stones lie, in the order of the walk. */
export const rings = [ring(), ring(0, 1, 2, 3), ring(0, 2), ring(1, 3), ring(0, 1), ring(2, 3), ring(1)].map((places) =>
  places.map(centreOf),
);
export const pathPicture = (lv: number) => `hop_path_${lv}`;
