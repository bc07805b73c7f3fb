import { Promise5T } from '../../foundation/Promise5';
import { TimeUtil } from '../../foundation/TimeUtil';
import { deepClone } from '../../foundation/values';
import type { PlayerInfo } from '../PlayerInfo';
import { gameServerSlot, playerSlot } from '../services';
import type { WebReqItem } from '../WebReqItem';
import { type IRankPolicy, type RankRow, RankType } from './rank';

const briefApi = { api: 'wx/rank/brief', post: true };
const pageApi = { api: 'wx/rank/toplist', post: true };

/** What the server tells of one list in its brief: the player's own row, and the first rows. */
interface BriefPart extends RankRow {
  Name?: string;
  TopList?: RankRow[];
  GetEnd?: boolean;
}

interface Page {
  Code: string;
  TopList?: RankRow[];
  GetEnd?: boolean;
}

/** When the brief was asked for, and who waits for it. */
class _BrifList {
  /** Seconds of the game clock; 0 for never. */
  reqTime = 0;
  /** Of the request under way, or 0. */
  reqStamp = 0;
  cbs: (() => void)[] = [];
}

/** The rows of one list that are here already, from place 1 on. */
class _RankerList {
  /** The server has no more. */
  end = false;
  remoteList: RankRow[] = [];
  myself: RankRow = {};
  /** With the player's own row in its place; made when it is asked for. */
  list: RankRow[] | null = null;
  waits: { end: number; callback: () => void }[] = [];
  /** Stamp of the request under way, or 0. A reply with another one comes too late. */
  reqStamp = 0;

  constructor(readonly kind: RankType) {}

  covers(end: number): boolean {
    return this.end || end <= this.remoteList.length;
  }
}

/** One ranking of the server's: the player's place, and the rows of the player's province and of the whole game. */
export class GlobalRanker {
  private _synInterval = 600;
  private _nextStamp = 1;
  private readonly _brief = new _BrifList();
  private readonly _province = new _RankerList(RankType.Province);
  private readonly _global = new _RankerList(RankType.Global);

  constructor(
    public name: string,
    private readonly _policy: IRankPolicy,
    private readonly _playerInfo: PlayerInfo,
  ) {}

  /** Seconds for which the player's place is taken as known. */
  get synInterval(): number {
    return this._synInterval;
  }

  set synInterval(seconds: number) {
    this._synInterval = Math.max(1, seconds);
  }

  fetchMyself(kind: RankType): Promise5T<RankRow> {
    return this._afterBrief((answer) => answer(this._rowsOf(kind).myself));
  }

  fetchProvinceMyself(): Promise5T<RankRow> {
    return this.fetchMyself(RankType.Province);
  }

  fetchGlobalMyself(): Promise5T<RankRow> {
    return this.fetchMyself(RankType.Global);
  }

  fetchProvinceName(): Promise5T<string | undefined> {
    return this._afterBrief((answer) => answer(this._province.myself.Province));
  }

  /** Answers all rows from place 1 on, at least as far as asked for, the player's own among them. */
  fetchRankList(kind: RankType, start: number, count: number): Promise5T<RankRow[]> {
    const rows = this._rowsOf(kind);
    const end = Math.max(0, start) + Math.max(0, count);
    return this._afterBrief((answer) => this._fetchRemote(rows, end, () => answer(this._sync_local(rows))));
  }

  fetchProviceRankList(start: number, count: number): Promise5T<RankRow[]> {
    return this.fetchRankList(RankType.Province, start, count);
  }

  fetchGlobalRankList(start: number, count: number): Promise5T<RankRow[]> {
    return this.fetchRankList(RankType.Global, start, count);
  }

  private _rowsOf(kind: RankType): _RankerList {
    return kind === RankType.Province ? this._province : this._global;
  }

  private _afterBrief<T>(proceed: (answer: (value: T) => void) => void): Promise5T<T> {
    return new Promise5T((resolve) => this._fetchBrief(() => proceed(resolve)));
  }

  private _fetchBrief(callback: () => void): void {
    const brief = this._brief;
    const isFresh = brief.reqTime > 0 && brief.reqTime + this._synInterval > TimeUtil.seconds;
    if (isFresh && !this._policy.needRefresh()) {
      if (brief.reqStamp) brief.cbs.push(callback);
      else callback();
      return;
    }
    brief.cbs.push(callback);
    brief.reqTime = TimeUtil.seconds;
    const stamp = this._nextStamp++;
    brief.reqStamp = stamp;
    // Pages under way belong to the old rows.
    this._province.reqStamp = 0;
    this._global.reqStamp = 0;
    gameServerSlot.use.rpc(briefApi, { Type: 'RstScore' }).then((item) => {
      if (brief.reqStamp === stamp) this._takeBrief(item);
    });
  }

  private _takeBrief(item: WebReqItem): void {
    const brief = this._brief;
    const waiting = brief.cbs;
    brief.cbs = [];
    brief.reqStamp = 0;
    if (!item.success) {
      brief.reqTime = 0;
      return;
    }
    const province: BriefPart = item.data.Province ?? {};
    this._takeFirstRows(this._province, province, { Province: province.Name, Code: province.Code });
    this._takeFirstRows(this._global, item.data.Global ?? {}, {});
    for (const callback of waiting) callback();
  }

  private _takeFirstRows(rows: _RankerList, part: BriefPart, place: RankRow): void {
    const { nickName, avatarUrl } = this._playerInfo;
    const beat = Math.ceil((part.Beat ?? 0) * 100) / 100;
    rows.myself = { Rank: part.Rank, Beat: beat, NickName: nickName, AvatarUrl: avatarUrl, ...place };
    this._policy.interpret(rows.myself, part, rows.kind, true);
    rows.remoteList = this._interpretList(part.TopList, rows.kind);
    rows.end = Boolean(part.GetEnd);
    rows.list = null;
  }

  private _interpretList(list: RankRow[] | undefined, kind: RankType): RankRow[] {
    return (list ?? []).map((source) => {
      const row = deepClone(source);
      this._policy.interpret(row, source, kind, false);
      return row;
    });
  }

  private _fetchRemote(rows: _RankerList, end: number, callback: () => void): void {
    if (rows.covers(end)) {
      callback();
      return;
    }
    rows.waits.push({ end, callback });
    if (!rows.reqStamp) this._askPage(rows);
  }

  private _askPage(rows: _RankerList): void {
    const stamp = this._nextStamp++;
    rows.reqStamp = stamp;
    const code = (rows === this._province && rows.myself.Code) || 'Global';
    const pars = { Type: 'RstScore', Code: code, NextRank: rows.remoteList.length + 1 };
    gameServerSlot.use.rpc(pageApi, pars).then((item) => {
      if (rows.reqStamp !== stamp) {
        console.warn('rank return too late');
        return;
      }
      rows.reqStamp = 0;
      if (item.success && item.data.Code === code) {
        this._takePage(rows, item.data);
        return;
      }
      if (item.success) console.error('rank list error', code, '<-', item.data.Code);
      else console.warn('rank return error');
      rows.waits = [];
    });
  }

  private _takePage(rows: _RankerList, page: Page): void {
    const more = this._interpretList(page.TopList, rows.kind);
    if (more.length) {
      rows.remoteList.push(...more);
      rows.list = null;
      rows.end = Boolean(page.GetEnd);
    } else {
      console.warn('remote top list error', page.Code);
      rows.end = true;
    }
    if (!rows.covers(Math.max(0, ...rows.waits.map((wait) => wait.end)))) {
      this._askPage(rows);
      return;
    }
    const waiting = rows.waits;
    rows.waits = [];
    for (const { callback } of waiting) callback();
  }

  /** The rows with the player's own one, which is newer than the server's, at the place that it deserves. */
  private _sync_local(held: _RankerList): RankRow[] {
    if (held.list) return held.list;
    const { myself } = held;
    const rows = [...held.remoteList];
    const found = rows.findIndex((row) => row.MID === playerSlot.use.mid());
    const start = found < 0 ? rows.length : found;
    const index = this._settle(rows, start, myself);
    if (found < 0 && index === start) {
      // Behind all rows that are here.
      rows.pop();
      if ((myself.Rank ?? 0) <= rows.length) myself.Rank = rows.length + 1;
    } else {
      myself.Rank = index + 1;
    }
    held.list = rows;
    return rows;
  }

  /** Lets the rows between the old and the new place move over, and puts the player's row there. */
  private _settle(rows: RankRow[], start: number, myself: RankRow): number {
    let index = start;
    const moveOver = (from: number): void => {
      rows[index] = rows[from];
      rows[index].Rank = index + 1;
      index = from;
    };
    while (index > 0 && this._policy.compare(rows[index - 1], myself) >= 0) moveOver(index - 1);
    if (index === start) {
      while (index + 1 < rows.length && this._policy.compare(rows[index + 1], myself) < 0) moveOver(index + 1);
    }
    rows[index] = myself;
    return index;
  }
}
