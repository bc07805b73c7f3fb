import { Unreachable } from '../store/Unreachable';

const aMinute = 60_000;

/** What goes wrong here, for whoever runs the server: each thing once a minute, for it may go wrong with every request. */
export class Complaints {
  private readonly _told = new Set<string>();
  private _minute = 0;

  tell(error: unknown): void {
    if (error instanceof Unreachable) return;
    const minute = Math.floor(Date.now() / aMinute);
    if (minute !== this._minute) this._told.clear();
    this._minute = minute;
    if (this._told.has(String(error))) return;
    this._told.add(String(error));
    // The request itself stays out of the log: it may hold a login.
    console.error('game server:', error);
  }
}
