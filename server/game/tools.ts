import type { IncomingMessage, ServerResponse } from 'node:http';
import { toMail } from './Content';
import { isRecord } from './envelope';
import type { GameServer } from './GameServer';

/**
 * What whoever develops the game may ask of the server: POST "/hand/pass" {seconds} moves the clock ahead, POST "/hand/push"
 * {Name, Cnt, openid} sends a message to those who play, and "/play/<name>" opens the game as a prepared player.
 */
export async function answerTool(
  server: GameServer,
  request: IncomingMessage,
  response: ServerResponse,
  body: string,
): Promise<boolean> {
  const url = request.url ?? '';
  const [, player] = /^\/play\/([\w-]+)$/.exec(url) ?? [];
  if (player) {
    const known = ['me', ...server.preparedPlayers];
    const isKnown = known.includes(player);
    const isFromElsewhere = /^(cross|same)-site$/.test(String(request.headers['sec-fetch-site']));
    const doubt = isFromElsewhere ? 'A link has led you here.' : `Nobody here is called ${player}.`;
    response
      .writeHead(isKnown ? 200 : 404, { 'Content-Type': 'text/html; charset=utf-8' })
      .end(isKnown && !isFromElsewhere ? pageThatPlays(player) : pageThatAsks(doubt, known));
    return true;
  }
  const tool = { '/hand/pass': pass, '/hand/push': push }[url];
  if (!tool) return false;
  const isAllowed = request.method === 'POST' && comesFromHere(request);
  const done = isAllowed && (await tool(server, parse(body)));
  response
    .writeHead(200, { 'Content-Type': 'application/json' })
    .end(JSON.stringify(done || { ErrCode: 'badRequest' }));
  return true;
}

async function pass(server: GameServer, { seconds }: Record<string, unknown>): Promise<object | null> {
  if (typeof seconds !== 'number' || !(seconds >= 0)) return null;
  await server.clock.pass(seconds);
  return { SrvTime: server.clock.now };
}

function push(server: GameServer, { Name, Cnt, openid }: Record<string, unknown>): object | null {
  if (typeof Name !== 'string' || !Name) return null;
  const content = Name === 'NewMail' && isRecord(Cnt) ? toMail(Cnt) : Cnt;
  server.push(Name, content, typeof openid === 'string' ? openid : undefined);
  return {};
}

/** From this machine, and from no page but the game's own. A website may have given this machine a name of its own. */
function comesFromHere({ headers, socket }: IncomingMessage): boolean {
  const isLocal = /^(::1|(::ffff:)?127\.[\d.]+)$/.test(socket.remoteAddress ?? '');
  const isOurName = /^(localhost|127\.[\d.]+|\[::1\])(:\d+)?$/.test(headers.host ?? '');
  // What a proxy hands on only looks as if it came from here.
  const isHandedOn = 'x-forwarded-for' in headers || 'forwarded' in headers;
  return isLocal && isOurName && !isHandedOn && (!headers.origin || headers.origin === `http://${headers.host}`);
}

function parse(body: string): Record<string, unknown> {
  try {
    const values = JSON.parse(body);
    return isRecord(values) ? values : {};
  } catch {
    return {};
  }
}

/** Nothing on the device changes before the player has chosen somebody who is there: any website may lead here. */
function pageThatAsks(doubt: string, known: string[]): string {
  const links = known.map((name) => `<li><a href="/play/${name}">${name}</a>`).join('');
  return `<!doctype html><title>Who plays?</title><p>${doubt} You can play as:<ul>${links}</ul>`;
}

/**
 * The code that the game finds on the device says who plays; its time says that the player begins anew. The player's own
 * code waits in a cookie, since a game may clear the device, until "/play/me" brings it back.
 */
function pageThatPlays(player: string): string {
  const code = JSON.stringify({ type: 'string', value: `play_${player}_${Date.now()}` });
  return `<!doctype html><script>
const key = '_login_code';
const before = localStorage.getItem(key);
if (before && !before.includes('"play_')) {
  document.cookie = 'own=' + encodeURIComponent(before) + '; path=/play; max-age=31536000; samesite=strict';
}
const own = decodeURIComponent(/\\bown=([^;]*)/.exec(document.cookie)?.[1] ?? '');
const next = ${player === 'me' ? 'own' : JSON.stringify(code)};
localStorage.clear();
document.cookie = 'player=; path=/; max-age=0';
if (next) localStorage.setItem(key, next);
location.replace('/');
</script>`;
}
