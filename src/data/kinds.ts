/** Pages of the park. Saved players hold the numbers. */
export const BuildingType = {
  decorate: 0,
  /** With the ticket lobby; always the first building. */
  gate: 1,
  habitat: 2,
  store: 3,
  /** The building site behind all others. */
  construct: 4,
} as const;
export type BuildingType = (typeof BuildingType)[keyof typeof BuildingType];

/** Who walks in the park. */
export const NpcType = { Customer: 0, Vorn: 1 } as const;
export type NpcType = (typeof NpcType)[keyof typeof NpcType];

/** Slots of an avatar; `_Count` is how many there are. */
export const AvatarPartType = { Body: 0, Head: 1, _Count: 2 } as const;
export type AvatarPartType = (typeof AvatarPartType)[keyof typeof AvatarPartType];

/** Rungs of the invitation ladder. */
export const InviteGiftType = { bronze: 0, sliver: 1, glod: 2 } as const;
export type InviteGiftType = (typeof InviteGiftType)[keyof typeof InviteGiftType];
