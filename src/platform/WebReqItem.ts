import type { Listener } from '../foundation/EventDispatcher';
import { isNull, isNumber, smartCall } from '../foundation/values';

/** Parameters of a request. */
export interface WebParams {
  /** Sends the body as JSON instead of form fields. Not itself a parameter. */
  sendByJson?: boolean;
  [name: string]: unknown;
}

/** One request and, once answered, what came of it. */
export class WebReqItem {
  /** What kind of reply is expected. */
  static readonly RawType = { Json: 0, Text: 1, Binary: 2 } as const;

  /** The reply; its reader knows what the address sends. */
  // biome-ignore lint/suspicious/noExplicitAny: replies have no type here
  data: any = null;
  statusCode = 0;
  /** Null for a success. */
  error: unknown = null;

  readonly url: string;
  private _rawType: number = WebReqItem.RawType.Json;

  constructor(
    url: string,
    readonly param: WebParams | null,
    readonly post: boolean,
    private readonly _thisObj?: unknown,
    private readonly _func?: Listener | null,
    /** For the callback, which finds it here. */
    readonly args?: unknown,
  ) {
    this.url = url.trim();
  }

  get rawType(): number {
    return this._rawType;
  }

  set rawType(type: number | null | undefined) {
    this._rawType = isNumber(type) ? type : WebReqItem.RawType.Json;
  }

  get success(): boolean {
    return isNull(this.error);
  }

  /** Tells whoever asked. */
  Notify(): void {
    smartCall(this._func, this._thisObj, this);
  }
}
