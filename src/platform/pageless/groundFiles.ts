import type { HttpEnd, HttpRequest, SendHttp } from '../../engine/host/network';
import { isComplete } from '../../engine/load/address';
import { parseJson } from '../../foundation/values';
import { type MiniGameHost, wxObject } from '../minigame/MiniGameHost';
import type { Ground } from './Ground';

/** Files of the package come from the ground, all others over the host's network. */
export function groundFiles(ground: Ground): SendHttp {
  return (request, done) => {
    let over = false;
    const end = (how: HttpEnd['how'], status: number, statusText: string, data?: unknown) => {
      if (over) return;
      over = true;
      clearTimeout(timer);
      // Some hosts answer before the question is over.
      queueMicrotask(() => done({ how, status, statusText, data }));
    };
    const withFile = (file: ArrayBuffer | null) => {
      if (file) end('load', 200, '', read(file, request.reply));
      else end('load', 404, 'not in the package');
    };
    const timer = setTimeout(() => end('timeout', 0, 'timeout'), request.limit ?? 30_000);
    if (isComplete(request.url)) fetchFile(wxObject()!, request, end);
    else ground.readFile(request.url, withFile);
    return () => end('abort', 0, 'abort');
  };
}

type End = (how: HttpEnd['how'], status: number, statusText: string, data?: unknown) => void;

function fetchFile(
  host: MiniGameHost,
  { url, method = 'GET', headers = {}, body, reply }: HttpRequest,
  end: End,
): void {
  host.request({
    url,
    method,
    header: headers,
    data: body,
    dataType: 'other',
    responseType: 'arraybuffer',
    complete: ({ data, statusCode = 0, errMsg = '' }) => {
      if (statusCode) end('load', statusCode, errMsg, data instanceof ArrayBuffer ? read(data, reply) : undefined);
      else end('error', 0, errMsg);
    },
  });
}

/** Hosts know no blobs: who asks for one gets the bytes. */
function read(file: ArrayBuffer, reply: HttpRequest['reply'] = 'text'): unknown {
  if (reply === 'bytes' || reply === 'blob') return file;
  const text = new TextDecoder().decode(file);
  return reply === 'text' ? text : parseJson(text);
}
