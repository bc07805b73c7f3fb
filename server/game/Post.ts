import { andThen, type Later, orElse } from '../store/later';
import { Complaints } from './Complaints';
import type { Mail } from './Content';

const aMinute = 60_000;

/** Brings those who play the mails that begin meanwhile; everybody else finds them at the next start. */
export class Post {
  private readonly _complaints = new Complaints();
  private _begun = new Set<Mail['ID']>();
  private _timer: NodeJS.Timeout | null = null;

  constructor(
    /** All that have begun. */
    private readonly _read: () => Later<Mail[]>,
    private readonly _bring: (mail: Mail) => void,
  ) {}

  /** Somebody plays, and is about to ask for the mails that have begun. */
  open(): void {
    if (this._timer) return;
    this._look(() => {});
    this._timer = setInterval(() => this._look(this._bring), aMinute).unref();
  }

  close(): void {
    if (this._timer) clearInterval(this._timer);
  }

  private _look(take: (mail: Mail) => void): void {
    const look = () =>
      andThen(this._read(), (mails) => {
        for (const mail of mails) if (!this._begun.has(mail.ID)) take(mail);
        this._begun = new Set(mails.map(({ ID }) => ID));
      });
    void orElse(look, (error) => this._complaints.tell(error));
  }
}
