import { _Math } from '../../foundation/_Math';
import { Promise5T, Promise5T3 } from '../../foundation/Promise5';
import { deepClone } from '../../foundation/values';
import type { GlobalRanker } from './GlobalRanker';
import type { RankListEntry } from './RankListEntry';
import { type IRankPolicy, plainPolicy, type RankRow, type RankType } from './rank';

/** Rows, the place among them of the first one asked for, and how many from there on are there. */
export type RankSlice = Promise5T3<RankRow[], number, number>;

/** A rank list as a screen reads it. This one is empty. */
export class RankList {
  constructor(
    protected readonly _entry: RankListEntry,
    readonly type: RankType,
    readonly name: string,
  ) {}

  get globalRanker(): GlobalRanker {
    return this._entry.getGlobalRanker(this.name);
  }

  get rankPolicy(): IRankPolicy {
    return this._entry.getRankPolicy(this.name) ?? plainPolicy;
  }

  get count(): number {
    return 0;
  }

  getUsers(_start: number, _count: number): RankSlice {
    return new Promise5T3((resolve) => resolve([], 0, 0));
  }

  getMyself(): Promise5T<RankRow | null> {
    return new Promise5T((resolve) => resolve(null));
  }

  /** Made-up rows, the player's own among them. */
  makeFakeUsers(n: number, firstPlace?: number, myPosition?: number): RankRow[] {
    const first = firstPlace || 1;
    const mine = myPosition || first;
    const { nickName, avatarUrl } = this._entry.playerInfo;
    return Array.from({ length: n }, (_, i) => {
      const isMyself = i + 1 === mine;
      const source: RankRow = {
        Rank: first + i,
        Beat: 100,
        Province: 'province',
        Code: 'Friend',
        NickName: isMyself ? nickName : `faker好友${i}`,
        AvatarUrl: isMyself ? avatarUrl : 'local/Open/headtemp.png',
        Productivity: 98765432 * (n - i),
        RstScores: 100 * (n - i),
        CityNum: 10 + (n - i),
      };
      const row = deepClone(source);
      this.rankPolicy.interpret(row, source, this.type, isMyself);
      return row;
    });
  }
}

/** The server's list of the player's province, or of the whole game. */
export class GlobalRankList extends RankList {
  /** Unknown before the first answer, and then certainly long. */
  private _count = 999;

  override get count(): number {
    return this._count;
  }

  override getUsers(start: number, count: number): RankSlice {
    const first = Math.max(0, start);
    return new Promise5T3((resolve) => {
      this.globalRanker.fetchRankList(this.type, first, count).then((rows) => {
        this._count = rows.length;
        resolve(rows, first, available(rows, first, count));
      });
    });
  }

  override getMyself(): Promise5T<RankRow | null> {
    return new Promise5T((resolve) => this.globalRanker.fetchMyself(this.type).then(resolve));
  }
}

/** Friends where the host tells none. */
export class SimuFriendsRankList extends RankList {
  private readonly _rows = this.makeFakeUsers(27, 1, 4);

  override get count(): number {
    return this._rows.length;
  }

  override getUsers(start: number, count: number): RankSlice {
    const first = Math.max(0, start);
    return new Promise5T3((resolve) => resolve(this._rows, first, available(this._rows, first, count)));
  }

  override getMyself(): Promise5T<RankRow | null> {
    return new Promise5T((resolve) => resolve(this._rows[3]));
  }
}

/** How many of the rows asked for are there. */
function available(rows: RankRow[], start: number, count: number): number {
  return _Math.clamp(0, Math.max(0, rows.length - start), count);
}
