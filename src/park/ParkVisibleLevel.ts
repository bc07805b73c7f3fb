/** What a screen asks of the park while it is open. The first bit hides those who walk there, the second the whole park. */
export const ParkVisibleLevel = {
  allVisible: 0,
  /** The park without vorns and visitors. */
  parkScene: 1,
  other: 2,
  allHide: 3,
} as const;
export type ParkVisibleLevel = (typeof ParkVisibleLevel)[keyof typeof ParkVisibleLevel];
