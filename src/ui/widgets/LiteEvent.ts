type Handler<Data> = (data: Data) => void;

/** An event without names and receivers, for a single announcement. */
export class LiteEvent<Data = void> {
  /** In the order in which they came; one may be there several times. */
  handlers: Handler<Data>[] = [];

  on(handler: Handler<Data>): void {
    this.handlers.push(handler);
  }

  /** Takes off every occurrence. */
  off(handler: Handler<Data>): void {
    this.handlers = this.handlers.filter((one) => one !== handler);
  }

  /** Who comes or goes meanwhile does so for the next time. */
  trigger(data: Data): void {
    for (const handler of [...this.handlers]) handler(data);
  }

  /** What listeners are handed. */
  expose(): this {
    return this;
  }
}
