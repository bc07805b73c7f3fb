import type { IncomingMessage } from 'node:http';
import proxyAddress from 'proxy-addr';
import type { Store } from '../store/Store';
import { Complaints } from './Complaints';
import { Refusal } from './Refusal';

const anHour = 3_600_000;
/** Enough for ten thousand new players at one address, as behind a phone company's. */
const bytesAnHour = 50 * 1024 * 1024;
/** What a file takes at least. */
const block = 4096;

/** How much each address may add to what the server keeps, so that no stranger fills the disk. */
export class Allowance {
  private readonly _isProxy: (address: string, index: number) => boolean;
  private readonly _addresses = new WeakMap<IncomingMessage, string>();
  private readonly _spent = new Map<string, number>();
  private readonly _complaints = new Complaints();
  private _hour = 0;

  /** Only of these machines, and of this one, it is believed for whom they ask. */
  constructor(proxies: string[] = []) {
    this._isProxy = proxyAddress.compile(['loopback', ...proxies]);
  }

  /** The store as one who asks may use it. */
  limit(store: Store, request: IncomingMessage): Store {
    const address = this.addressOf(request);
    return {
      read: (names) => store.read(names),
      replace: (name, before, after) => {
        const size = Buffer.byteLength(after);
        this._spend(address, before === undefined ? Math.max(block, size) : size - Buffer.byteLength(before));
        return store.replace(name, before, after);
      },
      tell: (message) => store.tell(message),
      hear: (listener) => store.hear(listener),
      close: () => store.close(),
    };
  }

  /** The same for a log, which lies on a disk, too. */
  limitLog(log: (line: string) => void, request: IncomingMessage): (line: string) => void {
    const address = this.addressOf(request);
    return (line) => {
      this._spend(address, Buffer.byteLength(line));
      log(line);
    };
  }

  /** Who asks. It must be known from the start: a page that closes sends its last save, and has gone when that is read. */
  addressOf(request: IncomingMessage): string {
    const address = this._addresses.get(request) ?? this._readAddress(request);
    this._addresses.set(request, address);
    return address;
  }

  /** Who has one IPv6 address has all that begin as it does. */
  private _readAddress(request: IncomingMessage): string {
    const address = proxyAddress(request, this._isProxy) ?? '';
    return address.includes('.') ? address : address.split('::')[0].split(':').slice(0, 4).join(':') || address;
  }

  private _spend(address: string, growth: number): void {
    const hour = Math.floor(Date.now() / anHour);
    if (hour !== this._hour) this._spent.clear();
    this._hour = hour;
    // Data that shrink make room: those of many players go up and down all the time.
    const spent = Math.max(0, (this._spent.get(address) ?? 0) + growth);
    if (spent > bytesAnHour && growth > 0) {
      this._complaints.tell(
        `${address} has added all that it may in this hour. A proxy must say for whom it asks: see "In public" in server/README.md`,
      );
      throw new Refusal('tooMuch');
    }
    this._spent.set(address, spent);
  }
}
