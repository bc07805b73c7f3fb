import { Promise5T, Promise5T3 } from '../../foundation/Promise5';
import { TimerServer } from '../../foundation/TimerServer';
import type { PlayerInfo } from '../PlayerInfo';
import { gameServerSlot } from '../services';
import { GlobalRanker } from './GlobalRanker';
import { GlobalRankList, type RankList, type RankSlice, SimuFriendsRankList } from './RankList';
import { type IRankPolicy, plainPolicy, type RankRow, RankType } from './rank';

const kindNames: Partial<Record<number, string>> = {
  [RankType.Friends]: 'friend',
  [RankType.Chat]: 'chat',
  [RankType.Province]: 'province',
  [RankType.Global]: 'global',
  [RankType.Myself]: 'self',
};

/** What the ranks need of the platform. */
export interface RankHost {
  readonly policy: { createRankPolicy(rankName: string): IRankPolicy | null | undefined };
  readonly playerInfo: PlayerInfo;
}

/** Hands out rank lists, and keeps the player's scores. */
export class RankListEntry {
  /** The ranking that is meant when none is named. */
  static readonly MainRankName = 'Main';
  /** Under which the scores stand in the player's data. */
  static readonly RankKey = 'Rank';

  private readonly _scores: Record<string, number>;
  private _scoreSyncDelay = 60;
  private _syncTimer: number | null = null;
  private readonly _policies = new Map<string, IRankPolicy>();
  private readonly _rankers: GlobalRanker[] = [];

  constructor(private readonly _host: RankHost) {
    this._scores = gameServerSlot.use.getValue(RankListEntry.RankKey, {}) as Record<string, number>;
  }

  get playerInfo(): PlayerInfo {
    return this._host.playerInfo;
  }

  /** Seconds from the first change of a score until the host hears of it. */
  get scoreSyncDelay(): number {
    return this._scoreSyncDelay;
  }

  set scoreSyncDelay(seconds: number) {
    this._scoreSyncDelay = Math.max(5, seconds);
  }

  /** The kind's name in messages to the host's own script. */
  static rankType2String(kind: number): string {
    return kindNames[kind] ?? 'rank';
  }

  fetch(kind: RankType, start: number, count: number, rankName?: string): RankSlice {
    return new Promise5T3((resolve) => this._makeList(kind, rankName).getUsers(start, count).then(resolve));
  }

  fetchMyself(kind: RankType, rankName?: string): Promise5T<RankRow | null> {
    return new Promise5T((resolve) => this._makeList(kind, rankName).getMyself().then(resolve));
  }

  getRankList(kind: RankType, rankName?: string): Promise5T<RankList> {
    return new Promise5T((resolve) => resolve(this._makeList(kind, rankName)));
  }

  /** Keeps a score; the host gets all of them after a while, or at once with `flush`. */
  setRankScore(score: number, rankName = RankListEntry.MainRankName, flush = false): void {
    if (this._scores[rankName] !== score) {
      this._scores[rankName] = score;
      gameServerSlot.use.setValue(RankListEntry.RankKey, this._scores);
    }
    if (flush) this._syncScores();
    else this._syncTimer ??= TimerServer.me.delay(this._scoreSyncDelay, this, this._syncScores);
  }

  /** For hosts with a ranking of their own. */
  _syncRankScore(_rankName: string, _score: number): void {}

  getRankPolicy(rankName: string): IRankPolicy | null {
    const policy = this._policies.get(rankName) ?? this._host.policy.createRankPolicy(rankName) ?? null;
    if (policy) this._policies.set(rankName, policy);
    return policy;
  }

  getGlobalRanker(rankName: string): GlobalRanker {
    let ranker = this._rankers.find((each) => each.name === rankName);
    if (!ranker) {
      ranker = new GlobalRanker(rankName, this.getRankPolicy(rankName) ?? plainPolicy, this.playerInfo);
      this._rankers.push(ranker);
    }
    return ranker;
  }

  private _makeList(kind: RankType, rankName = RankListEntry.MainRankName): RankList {
    const isSimulated = kind === RankType.Friends || kind === RankType.Chat;
    return new (isSimulated ? SimuFriendsRankList : GlobalRankList)(this, kind, rankName);
  }

  private _syncScores(): void {
    this._syncTimer = TimerServer.me.destroy(this._syncTimer);
    for (const [rankName, score] of Object.entries(this._scores)) this._syncRankScore(rankName, score);
  }
}
