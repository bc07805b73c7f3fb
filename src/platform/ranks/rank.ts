export const RankType = {
  Friends: 0,
  /** A group chat. */
  Chat: 1,
  Province: 2,
  Global: 3,
  Myself: 4,
  /** A ranking of a phase of time. */
  Timed: 5,
} as const;

export type RankType = (typeof RankType)[keyof typeof RankType];

/** A place in a rank list. The fields of the score are the policy's. */
export interface RankRow {
  /** From 1. */
  Rank?: number;
  /** Share of players that rank behind. */
  Beat?: number;
  /** The server's id of the player. */
  MID?: unknown;
  Province?: string;
  Code?: string;
  NickName?: string;
  AvatarUrl?: string;
  [field: string]: unknown;
}

/** How a ranking reads and orders its rows. */
export interface IRankPolicy {
  /** The player's standing has changed: ask the server again. */
  needRefresh(): boolean;
  /** Fills a row from what the server sent. */
  interpret(out: RankRow, source: RankRow, kind: RankType, isMyself: boolean): void;
  /** Below 0 when `a` ranks ahead of `b`. */
  compare(a: RankRow, b: RankRow): number;
}

/** Rows as the server sends and orders them. */
export const plainPolicy: IRankPolicy = {
  needRefresh: () => false,
  interpret: () => {},
  compare: (a, b) => (a.Rank ?? 0) - (b.Rank ?? 0),
};
