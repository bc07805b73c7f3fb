import { createHash } from 'node:crypto';
import { setTimeout } from 'node:timers/promises';
import pg from 'pg';
import type { FileStore } from './FileStore';
import type { Store } from './Store';
import { Unreachable } from './Unreachable';

const milliseconds = { connectionTimeoutMillis: 5000, query_timeout: 10_000 };
/** Any number that nobody else uses in this database. */
const ourLock = 20_261_225;
/** Each may have megabytes, and they must arrive in time. */
const textsAtOnce = 20;
const millisecondsUntilNewLine = 1000;

const ignore = () => {};

/** Each text is a row in PostgreSQL, where any number of servers read and change it. */
export class DatabaseStore implements Store {
  private readonly _pool: pg.Pool;
  private _isReady: Promise<void> | null = null;
  /** The connection through which other servers are heard. */
  private _line: pg.Client | null = null;
  private _isClosed = false;
  private _isGone = false;

  /** An empty database begins with what lies in `former`. */
  constructor(
    private readonly _url: string,
    private readonly _former?: FileStore,
  ) {
    this._pool = new pg.Pool({ connectionString: _url, ...milliseconds });
    // A connection that ends while nobody uses it; the next question opens another.
    this._pool.on('error', ignore);
  }

  async read(names: string[]): Promise<(string | undefined)[]> {
    const { rows } = await this._ask('select name, text from park where name = any($1)', [names]);
    const texts = new Map<string, string>(rows.map(({ name, text }) => [name, text]));
    return names.map((name) => texts.get(name));
  }

  async replace(name: string, before: string | undefined, after: string): Promise<boolean> {
    const { rowCount } =
      before === undefined
        ? await this._ask('insert into park values ($1, $2) on conflict do nothing', [name, after])
        : await this._ask("update park set text = $3 where name = $1 and sha256(convert_to(text, 'utf8')) = $2", [
            name,
            createHash('sha256').update(before).digest(),
            after,
          ]);
    return rowCount === 1;
  }

  tell(message: string): void {
    this._ask("select pg_notify('park', $1)", [message]).catch((error) => {
      if (!this._isGone) console.error('database:', error);
    });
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
      line.on('error', (error) => this._lose(error));
      line.on('notification', ({ payload = '' }) => listener(payload));
      const hasEnded = new Promise((done) => line.once('end', done));
      try {
        await line.connect();
        await line.query('listen park');
        if (this._isGone) console.log('The database answers again.');
        this._isGone = false;
        await hasEnded;
      } catch (error) {
        this._lose(error);
        line.end().catch(() => {});
      }
      if (!this._isClosed) await setTimeout(millisecondsUntilNewLine, null, { ref: false });
    }
  }

  /** Told once: the line is tried every second, and every request fails. */
  private _lose(error: unknown): void {
    if (!this._isGone && !this._isClosed)
      console.error(`No link to the database, without which nobody can play: ${error}`);
    this._isGone = true;
  }

  private async _ask(question: string, values: unknown[]): Promise<pg.QueryResult> {
    try {
      await this._ready();
      return await this._pool.query(question, values);
    } catch (error) {
      throw this._isGone ? new Unreachable(`${error}`) : error;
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
    client.on('error', ignore);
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
