import { EventDispatcher } from '../../foundation/EventDispatcher';
import { parseJson } from '../../foundation/values';

export interface HttpRequest {
  url: string;
  /** Default GET. */
  method?: 'GET' | 'POST';
  headers?: Record<string, string>;
  body?: string;
  /** What the reply is read as. Default text. */
  reply?: 'text' | 'bytes' | 'blob' | 'json';
  /** Milliseconds after which the request ends by itself. Default 30 s. */
  limit?: number;
}

/** How a request ended: with a reply of whatever status, by its caller, by its time limit, or on the way. */
export interface HttpEnd {
  how: 'load' | 'abort' | 'timeout' | 'error';
  /** 0 without a reply. */
  status: number;
  /** The reply's own words for its status, or what went wrong on the way. */
  statusText: string;
  /** Text, ArrayBuffer, Blob or parsed JSON; undefined without a reply, and when it should be JSON and isn't. */
  data: unknown;
}

/** Sends the request, calls `done` exactly once and never before it returns, and answers the function that aborts it. */
export type SendHttp = (request: HttpRequest, done: (end: HttpEnd) => void) => () => void;

/** The one part of the browser's socket that the game uses. */
export interface NativeSocket {
  binaryType: string;
  onopen: ((event: never) => void) | null;
  onmessage: ((event: never) => void) | null;
  onclose: ((event: never) => void) | null;
  onerror: ((event: never) => void) | null;
  send(data: string | ArrayBuffer): void;
  close(): void;
}

const usualLimit = 30_000;

async function exchange(request: HttpRequest, signal: AbortSignal): Promise<HttpEnd> {
  const { url, method = 'GET', headers, body, reply = 'text' } = request;
  const response = await fetch(url, { method, headers, body, signal });
  return { how: 'load', status: response.status, statusText: response.statusText, data: await read(response, reply) };
}

async function read(response: Response, reply: HttpRequest['reply']): Promise<unknown> {
  if (reply === 'bytes') return response.arrayBuffer();
  if (reply === 'blob') return response.blob();
  const text = await response.text();
  return reply === 'json' ? parseJson(text) : text;
}

const sendByFetch: SendHttp = (request, done) => {
  const control = new AbortController();
  let how: HttpEnd['how'] = 'error';
  const stop = (reason: HttpEnd['how']) => {
    if (control.signal.aborted) return;
    how = reason;
    control.abort();
  };
  const timer = setTimeout(stop, request.limit ?? usualLimit, 'timeout');
  exchange(request, control.signal)
    .catch((error): HttpEnd => ({ how, status: 0, statusText: String(error?.message ?? error), data: undefined }))
    .then((end) => {
      clearTimeout(timer);
      done(end);
    });
  return () => stop('abort');
};

/** The device's ways into the network. A host without a browser's functions, or a test, puts its own in their place. */
export const network: { send: SendHttp; openSocket: (url: string) => NativeSocket } = {
  send: sendByFetch,
  openSocket: (url) => new WebSocket(url) as NativeSocket,
};

/** Where the page lies, with a "/" at the end; empty without a page. */
export function pageFolder(): string {
  return typeof document === 'undefined' ? '' : new URL('.', document.baseURI).href;
}

/** The address that a page may open: one served without encryption has a server without it, too. */
function reachable(url: string): string {
  return globalThis.location?.protocol === 'http:' ? url.replace(/^wss:/, 'ws:') : url;
}

/**
 * A websocket. Sends "open", "message" (with the text or ArrayBuffer of the frame), "close" and "error": never before its
 * constructor has returned, and none after `close`.
 */
export class Socket extends EventDispatcher {
  private _native: NativeSocket | null = null;
  private _closed = false;

  constructor(url: string) {
    super();
    try {
      this._listen(network.openSocket(reachable(url)));
    } catch (error) {
      // A browser throws for an address that it will not open; to the game that is a failed connection.
      queueMicrotask(() => {
        this._tell('error', error);
        this._tell('close', error);
      });
    }
  }

  send(data: string | ArrayBuffer): void {
    this._native?.send(data);
  }

  /** Ends the connection and forgets all listeners. */
  close(): void {
    this._closed = true;
    this.offAll();
    this._native?.close();
    this._native = null;
  }

  private _listen(native: NativeSocket): void {
    native.binaryType = 'arraybuffer';
    native.onopen = (event) => this._tell('open', event);
    native.onmessage = (event: MessageEvent) => this._tell('message', event.data);
    native.onclose = (event) => this._tell('close', event);
    native.onerror = (event) => this._tell('error', event);
    this._native = native;
  }

  private _tell(type: string, data: unknown): void {
    if (!this._closed) this.event(type, data);
  }
}
