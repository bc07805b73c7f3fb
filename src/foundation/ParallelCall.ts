import { arrays } from './ferrun/arrays';
import { random } from './random';

type Done = () => void;

/** One named step of a `ParallelCall`. */
export class ParallelItem {
  constructor(
    private readonly _name: string,
    private readonly _func: (done: Done) => void,
  ) {}

  get name(): string {
    return this._name;
  }

  do(done: Done): void {
    this._func(done);
  }
}

/** Starts named steps together, and tells of each one's end and of the end of all. */
export class ParallelCall {
  private readonly _list: ParallelItem[] = [];
  private _prg: ((item: ParallelItem, call: ParallelCall) => void) | null = null;
  private _complete: Done | null = null;

  add(name: string, func: (done: Done) => void): this {
    this._list.push(new ParallelItem(name, func));
    return this;
  }

  do(onStep?: ((item: ParallelItem, call: ParallelCall) => void) | null, onComplete?: Done | null): void {
    this._prg = onStep ?? null;
    this._complete = onComplete ?? null;
    for (const item of [...this._list]) item.do(() => this._end(item));
  }

  /** Name of any step that still runs; "" when none does. */
  get randomRunningName(): string {
    return this._list[Math.floor(this._list.length * random())]?.name ?? '';
  }

  get progress(): number {
    return 0;
  }

  private _end(item: ParallelItem): void {
    if (!arrays.remove(this._list, item)) return;
    this._prg?.(item, this);
    console.log(item, this._list.length);
    if (!this._list.length) this._complete?.();
  }
}
