/** What a reward is, and so what its id means. Saved data and tables hold the numbers. */
export const RewardType = { Item: 1, Fossil: 2, Vorn: 3 } as const;
export type RewardType = (typeof RewardType)[keyof typeof RewardType];

/** One reward, as the reward dialogs show and grant it. */
export class RewardVO {
  constructor(
    public id: number,
    /** Of the money bag: parts, which the dialogs turn into coins. */
    public number: number,
    public type: RewardType,
    /** A note for developers. */
    public log?: string | null,
  ) {}

  static item(id: number, num = 1): RewardVO {
    return new RewardVO(id, num, RewardType.Item, '');
  }
}

/** One entry for each thing, in the order in which they come first. */
export function pileUp(rewards: readonly RewardVO[]): RewardVO[] {
  const piles: RewardVO[] = [];
  for (const { id, number, type, log } of rewards) {
    const same = piles.find((pile) => pile.id === id && pile.type === type);
    if (same) same.number += number;
    else piles.push(new RewardVO(id, number, type, log));
  }
  return piles;
}
