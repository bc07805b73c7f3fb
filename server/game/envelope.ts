import { Refusal } from './Refusal';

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
    pars: method === 'POST' ? readPars(data) : Object.fromEntries(readForm(query)),
    data,
    openid: form.get('openid') ?? '',
    secret: form.get('secret') ?? '',
  };
}

/** Encoded or not, a value means the same; a "+" is a "+", for Base64 has many. */
function readForm(text: string): Map<string, string> {
  const form = new Map<string, string>();
  for (const pair of text.split('&')) {
    if (!pair) continue;
    const [name, value = ''] = pair.split(/=(.*)/s);
    if (form.has(name)) throw new Refusal('badRequest');
    form.set(name, decode(value));
  }
  return form;
}

export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    throw new Refusal('badRequest');
  }
}

function readPars(data: string): Pars {
  try {
    const pars = JSON.parse(Buffer.from(data, 'base64').toString());
    if (isRecord(pars)) return pars;
  } catch {
    // Told below, like any other text that holds no parameters.
  }
  throw new Refusal('badRequest');
}

export function isRecord(value: unknown): value is Pars {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
