import { randomBytes } from 'node:crypto';
import { parseJson } from '../store/files';
import { andThen, type Later } from '../store/later';
import { change, type Store } from '../store/Store';

const contents = ['mails', 'gifts', 'friends', 'redPackets', 'ranks'].map((name) => `content/${name}.json`);
const names = ['secret', 'clock.json', ...contents];
const millisecondsBetweenLooks = 1000;

/** What all servers that share a store must agree on. Each looks again once a second while it has something to do. */
export class Notes {
  private _texts = new Map<string, string | undefined>();
  private _lookedAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly _store: Store) {}

  /** Comes before all reading. */
  look(): Later<void> {
    const now = performance.now();
    if (now - this._lookedAt < millisecondsBetweenLooks) return;
    return andThen(this._store.read(names), (texts) => {
      this._texts = new Map(names.map((name, i) => [name, texts[i]]));
      if (this._texts.get('secret')) this._lookedAt = now;
      else return this.change('secret', (secret) => secret || randomBytes(32).toString('hex'));
    });
  }

  /** What signs the players' requests follows from it. */
  get secret(): string {
    const secret = this._texts.get('secret');
    if (!secret) throw new Error('Nobody has looked for the secret yet');
    return secret;
  }

  // biome-ignore lint/suspicious/noExplicitAny: each note has its own shape
  read(name: string): any {
    return parseJson(name, this._texts.get(name));
  }

  change(name: string, work: (text: string | undefined) => string): Later<void> {
    return andThen(change(this._store, name, work), () => {
      this._lookedAt = Number.NEGATIVE_INFINITY;
      return this.look();
    });
  }
}
