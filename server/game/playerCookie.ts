import type { IncomingMessage, OutgoingHttpHeaders } from 'node:http';

const playerCookie = /(?:^|; )((?:(__Secure)-)?player=laya_\w+)(?:;|$)/;
/** No browser keeps one longer. */
const seconds = 400 * 24 * 3600;

/** The cookie in which a page has noted who plays there. From a server it lasts, in browsers that forget a page's own after a week. */
export function renewPlayerCookie({ headers }: IncomingMessage): OutgoingHttpHeaders {
  const [, cookie, isSecure] = playerCookie.exec(headers.cookie ?? '') ?? [];
  if (!cookie) return {};
  const limits = `Path=/; Max-Age=${seconds}; SameSite=Strict${isSecure ? '; Secure' : ''}`;
  // Nobody between may keep it for others.
  return { 'Set-Cookie': `${cookie}; ${limits}`, 'Cache-Control': 'no-store' };
}
