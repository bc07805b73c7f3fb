import type { Socket } from 'node:net';
import type { Later } from '../store/later';

interface Waiting {
  address: string;
  connection: Socket;
  begin(): void;
}

/** Milliseconds of work until the server looks who else has come. */
const longestStretch = 5;
/** Milliseconds after which what somebody has had counts for half. */
const halfLife = 10_000;
/** No browser and no proxy asks so much on one connection before it hears an answer. */
const mostWaiting = 100;

/**
 * Lets strangers' requests wait for each other, so that whoever asks without a pause keeps nobody up. First comes the address that
 * has had least of the server's time lately, and there the connection that has had least.
 */
export class Turns {
  private readonly _waiting: Waiting[] = [];
  private readonly _spent = new Map<string | Socket, number>();
  private _halvedAt = 0;
  private _isRunning = false;

  /** Does the work when its turn has come. */
  take<T>(address: string, connection: Socket, work: () => Later<T>): Promise<T> {
    if (this._waiting.filter((other) => other.connection === connection).length > mostWaiting) connection.destroy();
    return new Promise((done) => {
      this._waiting.push({ address, connection, begin: () => done((async () => work())()) });
      if (!this._isRunning) setImmediate(this._run);
      this._isRunning = true;
    });
  }

  private readonly _run = () => {
    const start = performance.now();
    if (start > this._halvedAt + halfLife) this._halve(start);
    for (let now = start; this._waiting.length > 0 && now < start + longestStretch; ) {
      const { address, connection, begin } = this._takeNext();
      begin();
      const end = performance.now();
      for (const who of [address, connection]) this._spent.set(who, this._spentBy(who) + end - now);
      now = end;
    }
    this._isRunning = this._waiting.length > 0;
    if (this._isRunning) setImmediate(this._run);
  };

  private _halve(now: number): void {
    this._halvedAt = now;
    for (const [who, time] of this._spent) {
      if (time < 1) this._spent.delete(who);
      else this._spent.set(who, time / 2);
    }
  }

  private _takeNext(): Waiting {
    const first = this._waiting.reduce((best, other) => (this._isBefore(other, best) ? other : best));
    this._waiting.splice(this._waiting.indexOf(first), 1);
    return first;
  }

  private _isBefore(one: Waiting, other: Waiting): boolean {
    const lead = this._spentBy(other.address) - this._spentBy(one.address);
    return lead > 0 || (lead === 0 && this._spentBy(one.connection) < this._spentBy(other.connection));
  }

  private _spentBy(who: string | Socket): number {
    return this._spent.get(who) ?? 0;
  }
}
