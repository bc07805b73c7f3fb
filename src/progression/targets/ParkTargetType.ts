/** What a park target asks the player to raise. */
export const ParkTargetType = {
  Null: 0,
  Popular: 1,
  /** Species owned. */
  VornType: 2,
  VornLv: 3,
  Dig: 4,
  LobbyLv: 5,
  HabitatLv: 6,
  StoreLv: 7,
  MultiHabitatLv: 8,
} as const;
