import type { IncomingMessage, ServerResponse } from 'node:http';
import { toMail } from './Content';
import { isRecord } from './envelope';
import type { GameServer } from './GameServer';

/**
 * What whoever develops the game may ask of the server: POST "/hand/pass" {seconds} moves the clock ahead, POST "/hand/push"
 * {Name, Cnt, openid} sends a message to those who play, and "/play/<name>" opens the game as a prepared player.
 */
export function answerTool(
  server: GameServer,
  request: IncomingMessage,
  response: ServerResponse,
  body: string,
): boolean {
  const url = request.url ?? '';
  const [, player] = /^\/play\/([\w-]+)$/.exec(url) ?? [];
  if (player) {
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(pageThatPlays(player));
    return true;
  }
  const tool = { '/hand/pass': pass, '/hand/push': push }[url];
  if (!tool) return false;
  const isAllowed = request.method === 'POST' && comesFromHere(request);
  const done = isAllowed && tool(server, parse(body));
  response
    .writeHead(200, { 'Content-Type': 'application/json' })
    .end(JSON.stringify(done || { ErrCode: 'badRequest' }));
  return true;
}

function pass(server: GameServer, { seconds }: Record<string, unknown>): object | null {
  if (typeof seconds !== 'number' || !(seconds >= 0)) return null;
  server.clock.pass(seconds);
  return { SrvTime: server.clock.now };
}

function push(server: GameServer, { Name, Cnt, openid }: Record<string, unknown>): object | null {
  if (typeof Name !== 'string' || !Name) return null;
  const content = Name === 'NewMail' && isRecord(Cnt) ? toMail(Cnt) : Cnt;
  server.push(Name, content, typeof openid === 'string' ? openid : undefined);
  return {};
}

/** From this machine, and from no page but the game's own. */
function comesFromHere({ headers, socket }: IncomingMessage): boolean {
  const isLocal = /^(::1|(::ffff:)?127\.[\d.]+)$/.test(socket.remoteAddress ?? '');
  return isLocal && (!headers.origin || headers.origin === `http://${headers.host}`);
}

function parse(body: string): Record<string, unknown> {
  try {
    const values = JSON.parse(body);
    return isRecord(values) ? values : {};
  } catch {
    return {};
  }
}

/** The code that the game finds on the device says who plays; its time says that the player begins anew. */
function pageThatPlays(player: string): string {
  const code = JSON.stringify({ type: 'string', value: `play_${player}_${Date.now()}` });
  return `<!doctype html><script>
localStorage.clear();
localStorage.setItem('_login_code', ${JSON.stringify(code)});
location.replace('/');
</script>`;
}
