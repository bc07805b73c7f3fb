import { createHash } from 'node:crypto';
import { setTimeout } from 'node:timers/promises';
import pg from 'pg';
import type { FileStore } from './FileStore';
import type { Store } from './Store';

const milliseconds = { connectionTimeoutMillis: 5000, query_timeout: 10_000 };
/** Any number that nobody else uses in this database. */
const ourLock = 20_261_225;
/** Each may have megabytes, and they must arrive in time. */
const textsAtOnce = 20;
const millisecondsUntilNewLine = 1000;

const complain = (error: unknown) => console.error('database:', error instanceof Error ? error.message : error);

/** Each text is a row in PostgreSQL, where any number of servers read and change it. */
export class DatabaseStore implements Store {
  private readonly _pool: pg.Pool;
  private _isReady: Promise<void> | null = null;
  /** The connection through which other servers are heard. */
  private _line: pg.Client | null = null;
  private _isClosed = false;

  /** An empty database begins with what lies in `former`. */
  constructor(
    private readonly _url: string,
    private readonly _former?: FileStore,
  ) {
    this._pool = new pg.Pool({ connectionString: _url, ...milliseconds });
    // A connection that ends while nobody uses it; the next question opens another.
    this._pool.on('error', complain);
  }

  async read(names: string[]): Promise<(string | undefined)[]> {
    await this._ready();
    const { rows } = await this._pool.query('select name, text from park where name = any($1)', [names]);
    const texts = new Map<string, string>(rows.map(({ name, text }) => [name, text]));
    return names.map((name) => texts.get(name));
  }

  async replace(name: string, before: string | undefined, after: string): Promise<boolean> {
    await this._ready();
    const { rowCount } =
      before === undefined
        ? await this._pool.query('insert into park values ($1, $2) on conflict do nothing', [name, after])
        : await this._pool.query(
            "update park set text = $3 where name = $1 and sha256(convert_to(text, 'utf8')) = $2",
            [name, createHash('sha256').update(before).digest(), after],
          );
    return rowCount === 1;
  }

  tell(message: string): void {
    this._pool.query("select pg_notify('park', $1)", [message]).catch(complain);
  }

  hear(listener: (message: string) => void): void {
    void this._listen(listener);
  }

  async close(): Promise<void> {
    this._isClosed = true;
    await Promise.all([this._line?.end(), this._pool.end()]);
  }

  private async _listen(listener: (message: string) => void): Promise<void> {
    while (!this._isClosed) {
      const line = new pg.Client({ connectionString: this._url, keepAlive: true, ...milliseconds });
      this._line = line;
      line.on('error', complain);
      line.on('notification', ({ payload = '' }) => listener(payload));
      const hasEnded = new Promise((done) => line.once('end', done));
      try {
        await line.connect();
        await line.query('listen park');
        await hasEnded;
      } catch (error) {
        complain(error);
        line.end().catch(() => {});
      }
      if (!this._isClosed) await setTimeout(millisecondsUntilNewLine, null, { ref: false });
    }
  }

  private _ready(): Promise<void> {
    this._isReady ??= this._prepare().catch((error) => {
      // The database may be there the next time.
      this._isReady = null;
      throw error;
    });
    return this._isReady;
  }

  /** One server makes the table; those that start at the same time wait for it. */
  private async _prepare(): Promise<void> {
    const client = await this._pool.connect();
    // The pool hears only those that nobody uses.
    client.on('error', complain);
    try {
      await client.query('begin');
      await client.query('select pg_advisory_xact_lock($1)', [ourLock]);
      const { rows } = await client.query("select to_regclass('park') as known");
      if (!rows[0].known) {
        await client.query('create table park (name text primary key, text text not null)');
        await this._takeOver(client);
      }
      await client.query('commit');
      client.release();
    } catch (error) {
      client.release(true);
      throw error;
    }
  }

  private async _takeOver(client: pg.PoolClient): Promise<void> {
    const names = this._former?.names() ?? [];
    for (let i = 0; i < names.length; i += textsAtOnce) {
      const some = names.slice(i, i + textsAtOnce);
      const texts = this._former!.read(some);
      await client.query('insert into park select * from unnest($1::text[], $2::text[])', [some, texts]);
    }
  }
}
