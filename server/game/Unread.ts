import type { Socket } from 'node:net';

/** Hundreds of players may save all that they have at the same moment. */
const mostBytes = 256 * 1024 * 1024;

/** What has come of requests that haven't ended yet. Before it fills the memory, whoever has sent most is cut off. */
export class Unread {
  private readonly _bytes = new Map<Socket, number>();
  private _sum = 0;

  add(connection: Socket, bytes: number): void {
    this._bytes.set(connection, (this._bytes.get(connection) ?? 0) + bytes);
    this._sum += bytes;
    if (this._sum <= mostBytes) return;
    const [greatest] = [...this._bytes].reduce((most, other) => (other[1] > most[1] ? other : most));
    this.end(greatest);
    greatest.destroy();
  }

  /** The request is whole, or nobody sends it any more. */
  end(connection: Socket, bytes = Number.POSITIVE_INFINITY): void {
    const all = this._bytes.get(connection) ?? 0;
    this._sum -= Math.min(all, bytes);
    if (bytes < all) this._bytes.set(connection, all - bytes);
    else this._bytes.delete(connection);
  }
}
