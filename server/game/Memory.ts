import type { Socket } from 'node:net';

/** Hundreds of players may save all that they have at the same moment. */
const mostBytes = 256 * 1024 * 1024;

interface Share {
  address: string;
  bytes: number;
}

/**
 * What the connections hold of the server's memory: requests until they are answered, and replies until the other end has taken
 * them. Before it is full, the address that holds most loses its greatest connections; so nobody fills it for others.
 */
export class Memory {
  private readonly _shares = new Map<Socket, Share>();
  private _sum = 0;

  /** What a connection has asked must be forgotten, too, when it is cut off. */
  constructor(private readonly _cutOff: (connection: Socket) => void) {}

  hold(address: string, connection: Socket, bytes: number): void {
    const before = this._shares.get(connection)?.bytes ?? 0;
    this._shares.set(connection, { address, bytes: before + bytes });
    this._sum += bytes;
    if (this._sum > mostBytes) this._makeRoom();
  }

  /** Without a number, all that the connection holds. */
  release(connection: Socket, bytes = Number.POSITIVE_INFINITY): void {
    const share = this._shares.get(connection);
    if (!share) return;
    const released = Math.min(share.bytes, bytes);
    this._sum -= released;
    share.bytes -= released;
    if (share.bytes === 0) this._shares.delete(connection);
  }

  /** Room for a while, since it takes time to find out who holds most. */
  private _makeRoom(): void {
    const sums = new Map<string, number>();
    for (const { address, bytes } of this._shares.values()) sums.set(address, (sums.get(address) ?? 0) + bytes);
    const [greatest] = [...sums].reduce((most, other) => (other[1] > most[1] ? other : most));
    const shares = [...this._shares].filter(([, { address }]) => address === greatest);
    for (const [connection] of shares.sort(([, one], [, other]) => other.bytes - one.bytes)) {
      this.release(connection);
      this._cutOff(connection);
      if (this._sum < mostBytes * 0.9) return;
    }
  }
}
