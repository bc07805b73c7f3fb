/**
 * A service that a lower floor needs and a higher one brings. The owner of the need declares the slot with
 * its harmless defaults; `boot/slots.ts` fills it when the game starts. Calling what is neither filled nor has a
 * default is an error that names slot and function.
 */
export class Slot<Service extends object> {
  private _service: Partial<Service> | null = null;
  /** The service as callers see it: `parkSlot.use.capacity(id)`. */
  readonly use: Service;

  constructor(
    readonly name: string,
    private readonly _defaults: Partial<Service> = {},
  ) {
    this.use = new Proxy({} as Service, {
      get: (_, key) => {
        const from = this._service && key in this._service ? this._service : this._defaults;
        if (!(key in from)) throw new Error(`Nothing answers "${this.name}.${String(key)}" yet`);
        const member = from[key as keyof Service];
        return typeof member === 'function' ? member.bind(from) : member;
      },
    });
  }

  /** Gives the slot its service; null empties it again. */
  fill(service: Partial<Service> | null): void {
    this._service = service;
  }

  get filled(): boolean {
    return this._service !== null;
  }
}
