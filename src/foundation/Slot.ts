/**
 * A service that a lower floor needs and a higher one brings. The owner of the need declares the slot with
 * its harmless defaults; `boot/slots.ts` fills it when the game starts. Calling what is neither filled nor has a
 * default is an error.
 */
export class Slot<Service extends object> {
  private _service: Partial<Service> | null = null;
  /** The service as callers see it: `parkSlot.use.capacity(id)`. */
  readonly use: Service;

  constructor(
    readonly name: string,
    private readonly _defaults: Partial<Service> = {},
  ) {
    this.use = {} as Service;
    this._offer(_defaults);
  }

  /** Gives the slot its service; null empties it again. */
  fill(service: Partial<Service> | null): void {
    this._service = service;
    if (service) this._offer(service);
  }

  get filled(): boolean {
    return this._service !== null;
  }

  /** Lets callers read what this object has, methods of its class included. One host has no `Proxy`, which would do it at once. */
  private _offer(from: object): void {
    for (let at = from; at && at !== Object.prototype; at = Object.getPrototypeOf(at)) {
      for (const key of Object.getOwnPropertyNames(at)) {
        if (key === 'constructor' || key in this.use) continue;
        Object.defineProperty(this.use, key, { configurable: true, get: () => this._read(key as keyof Service) });
      }
    }
  }

  private _read(key: keyof Service): unknown {
    const from = this._service && key in this._service ? this._service : this._defaults;
    if (!(key in from)) throw new Error(`Nothing answers "${this.name}.${String(key)}" yet`);
    const member = from[key];
    return typeof member === 'function' ? member.bind(from) : member;
  }
}
