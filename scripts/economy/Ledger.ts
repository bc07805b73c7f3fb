import { ItemBag } from '../../src/data/items/ItemBag';
import { TimeUtil } from '../../src/foundation/TimeUtil';

/** What came in and what went out, of one item, by what the player did then. */
export type Account = Map<string, { gained: number; spent: number }>;

/** Notes each change of the bag under what the player is doing. */
export class Ledger {
  private _accounts = new Map<number, Account>();
  private readonly _held = new Map<number, number>();
  private _doing = 'gifts';
  private _seconds = new Map<string, number>();

  constructor() {
    ItemBag.me.traverse(({ id, num }) => void this._held.set(id, num));
    ItemBag.me.on(ItemBag.Event_Num, this, this._note);
  }

  during(doing: string, act: () => void): void {
    const before = this._doing;
    const start = TimeUtil.nowTime;
    this._doing = doing;
    act();
    this._seconds.set(doing, (this._seconds.get(doing) ?? 0) + TimeUtil.nowTime - start);
    this._doing = before;
  }

  /** Answers what was noted since the last call: the accounts by their items, and the seconds that each thing has taken. */
  close(): { accounts: Map<number, Account>; seconds: Map<string, number> } {
    const closed = { accounts: this._accounts, seconds: this._seconds };
    this._accounts = new Map();
    this._seconds = new Map();
    return closed;
  }

  private _note(id: number): void {
    const held = ItemBag.me.getItemNum(id);
    const change = held - (this._held.get(id) ?? 0);
    this._held.set(id, held);
    const account: Account = this._accounts.get(id) ?? new Map();
    this._accounts.set(id, account);
    const entry = account.get(this._doing) ?? { gained: 0, spent: 0 };
    account.set(this._doing, entry);
    if (change > 0) entry.gained += change;
    else entry.spent -= change;
  }
}
