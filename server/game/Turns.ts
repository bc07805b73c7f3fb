import type { Socket } from 'node:net';
import type { Later } from '../store/later';

interface Waiting {
  address: string;
  connection: Socket;
  /** It goes on with what it has got from the database. */
  isBack: boolean;
  begin(): void;
}

/** Milliseconds after which what somebody has had counts for half. */
const halfLife = 10_000;
/** How many times as long as the last turn of whoever had waited longest the others come first. */
const othersShare = 3;
/** The database answers ten at once: whoever came after more than that would wait behind them there, and not here. */
const mostAway = 8;

/**
 * Lets strangers' requests wait for each other, so that whoever asks without a pause keeps nobody up. First comes the address that
 * has had least of the server's time lately, and there the connection that has had least; but now and then who has waited longest,
 * since there may always be somebody new.
 */
export class Turns {
  private readonly _waiting: Waiting[] = [];
  private readonly _spent = new Map<string | Socket, number>();
  private _halvedAt = 0;
  private _present: Waiting | null = null;
  private _isGoing = false;
  private _away = 0;
  private _startedAt = 0;
  private _isOldests = false;
  /** From when on it is the turn of who waits longest. */
  private _oldestAt = 0;
  private _isSomebodyNew = false;
  private _isOpenUntil = 0;

  /** Comes when somebody may work. The turn ends when the work does, or waits for something. */
  wait(address: string, connection: Socket): Promise<void> {
    return this._join(address, connection, false);
  }

  /** Asks the store. What a database answers comes when it is this one's turn again; others work meanwhile. */
  ask<T>(question: () => Later<T>, address: string, connection: Socket): Later<T> {
    if (this._away >= mostAway) {
      return this.wait(address, connection).then(() => this.ask(question, address, connection));
    }
    const answer = question();
    return answer instanceof Promise ? this._waitFor(answer, address, connection) : answer;
  }

  private async _waitFor<T>(answer: Promise<T>, address: string, connection: Socket): Promise<T> {
    this._away += 1;
    try {
      const result = await answer;
      await this._join(address, connection, true);
      return result;
    } finally {
      this._away -= 1;
      this._goOn();
    }
  }

  /** A new connection has come in. */
  welcome(): void {
    this._isSomebodyNew = true;
  }

  /** Nobody works any more at what this connection has asked, and the memory that it takes is free. */
  forget(connection: Socket): void {
    for (const one of this._waiting) if (one.connection === connection && !one.isBack) one.begin = () => {};
  }

  private _join(address: string, connection: Socket, isBack: boolean): Promise<void> {
    return new Promise((begin) => {
      this._waiting.push({ address, connection, isBack, begin });
      this._goOn();
    });
  }

  private _goOn(): void {
    if (this._isGoing || this._ready.length === 0) return;
    this._isGoing = true;
    setImmediate(this._callNext);
  }

  /** Who may begin now. */
  private get _ready(): Waiting[] {
    return this._away < mostAway ? this._waiting : this._waiting.filter(({ isBack }) => isBack);
  }

  /** Between these two all is done that follows from the first; and before them the server looks who else has come. */
  private readonly _callNext = () => {
    // Node lets in one connection a round: after long work, many may stand outside.
    const isCrowded = this._isSomebodyNew && performance.now() < this._isOpenUntil;
    this._isSomebodyNew = false;
    if (isCrowded) setImmediate(this._callNext);
    else {
      setImmediate(this._begin);
      setImmediate(this._end);
    }
  };

  private readonly _begin = () => {
    this._startedAt = performance.now();
    this._isOldests = this._startedAt >= this._oldestAt;
    // Meanwhile others may have asked the database, and nobody new should: then one more does.
    const ready = this._ready.length > 0 ? this._ready : this._waiting;
    const next = this._isOldests
      ? ready[0]
      : ready.reduce((best, other) => (this._isBefore(other, best) ? other : best));
    this._waiting.splice(this._waiting.indexOf(next), 1);
    this._present = next;
    next.begin();
  };

  private readonly _end = () => {
    const now = performance.now();
    const length = now - this._startedAt;
    const { address, connection } = this._present!;
    for (const who of [address, connection]) this._spent.set(who, this._spentBy(who) + length);
    if (this._isOldests) this._oldestAt = now + length * othersShare;
    if (now > this._halvedAt + halfLife) this._halve(now);
    this._present = null;
    this._isSomebodyNew = false;
    this._isOpenUntil = now + length;
    this._isGoing = false;
    this._goOn();
  };

  private _halve(now: number): void {
    this._halvedAt = now;
    for (const [who, time] of this._spent) {
      if (time < 1) this._spent.delete(who);
      else this._spent.set(who, time / 2);
    }
  }

  private _isBefore(one: Waiting, other: Waiting): boolean {
    const lead = this._spentBy(other.address) - this._spentBy(one.address);
    return lead > 0 || (lead === 0 && this._spentBy(one.connection) < this._spentBy(other.connection));
  }

  private _spentBy(who: string | Socket): number {
    return this._spent.get(who) ?? 0;
  }
}
