/** How a step leads on. */
export const GuideType = {
  talk: 0,
  arrow: 1,
  hand: 2,
  /** The hand slides along a path. */
  pointHand: 3,
  /** Nothing is shown; the game itself goes on. */
  empty: 4,
} as const;

/** The hole in the mask. */
export const GuideMidType = { circle: 0, rect: 1 } as const;
