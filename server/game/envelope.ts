import { Refusal } from './Refusal';
import { heaviest, weigh } from './weigh';

export type Pars = Record<string, unknown>;

/** A request as it arrived, by HTTP or through the websocket. */
export interface Letter {
  method: string;
  /** Without a "/" before it. */
  path: string;
  pars: Pars;
  /** What the signature covers. */
  data: string;
  openid: string;
  secret: string;
}

/** Longest body, in bytes. A player's data take a tenth of it. */
export const longestBody = 4 * 1024 * 1024;

/** The game sends four, and a few in an address. */
const mostFields = 50;

/** Reads what the game has written. What a GET asks stands in its address, everything else in the body. */
export function readLetter(method: string, url: string, body: string): Letter {
  if (body.length > longestBody) throw new Refusal('tooLarge');
  const [path, query = ''] = url.split(/\?(.*)/s);
  const form = readForm(body);
  const data = form.get('data') ?? '';
  if (method === 'POST' && form.get('game') !== 'Vorn') throw new Refusal('badRequest');
  return {
    method,
    path: path.replace(/^\/+/, ''),
    pars: method === 'POST' ? readRecord(Buffer.from(data, 'base64')) : Object.fromEntries(readForm(query)),
    data,
    openid: form.get('openid') ?? '',
    secret: form.get('secret') ?? '',
  };
}

/** Encoded or not, a value means the same; a "+" is a "+", for Base64 has many. */
function readForm(text: string): Map<string, string> {
  const form = new Map<string, string>();
  const pairs = text.split('&', mostFields + 1);
  if (pairs.length > mostFields) throw new Refusal('badRequest');
  for (const pair of pairs) {
    if (!pair) continue;
    const [name, value = ''] = pair.split(/=(.*)/s);
    if (form.has(name)) throw new Refusal('badRequest');
    form.set(name, decode(value));
  }
  return form;
}

export function decode(text: string): string {
  // Most of a save is Base64, which browsers send as it is.
  if (!text.includes('%')) return text;
  try {
    return decodeURIComponent(text);
  } catch {
    throw new Refusal('badRequest');
  }
}

/** What a text of JSON says, from whomever it comes. */
export function readRecord(json: Buffer): Pars {
  if (weigh(json) > heaviest) throw new Refusal('tooLarge');
  try {
    const record = JSON.parse(json.toString());
    if (isRecord(record)) return record;
  } catch {
    // Told below, like any other text that holds no record.
  }
  throw new Refusal('badRequest');
}

export function isRecord(value: unknown): value is Pars {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
