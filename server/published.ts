import { readFileSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import serveFiles from 'express-static-gzip';
import type { Page } from './main';
import { readJson } from './store/files';

const aYear = 'public, max-age=31536000, immutable';
/** Their names hold a digest of what is in them. */
const namedByContent = /^\/(assets\/[^/]+-[\w-]{8}\.\w+|[0-9a-f]{32}\.zip)$/;

/** The built game in a folder, packed as the build has left it. Browsers ask again only for what may have changed. */
export function openPublished(folder: string): Page {
  let list = '';
  let versioned = new Set<string>();
  /** A newer game may take this one's place: what pages of the old one ask for is no longer what they mean. */
  const readPresentVersions = () => {
    try {
      const { Resource } = readJson(join(folder, 'versions.json'));
      if (Resource !== list) versioned = readVersions(folder, Resource);
      list = Resource;
    } catch {
      // It isn't whole yet.
    }
  };
  const lasts = (address: string) => {
    readPresentVersions();
    return namedByContent.test(address) || versioned.has(address);
  };
  const answer = serveFiles(folder, {
    enableBrotli: true,
    orderPreference: ['br', 'gzip'],
    serveStatic: {
      redirect: false,
      cacheControl: false,
      setHeaders(response: ServerResponse & { req: { originalUrl: string } }) {
        response.setHeader('Cache-Control', lasts(response.req.originalUrl) ? aYear : 'no-cache');
        response.setHeader('X-Content-Type-Options', 'nosniff');
      },
    },
  });
  return {
    answer(request, response) {
      const asked = Object.defineProperty(request, 'path', { get: () => request.url?.split('?')[0] });
      Object.assign(asked, { originalUrl: request.url });
      answer(asked, response, () => {
        // What was to be said of a file that can't be opened after all.
        for (const name of response.getHeaderNames()) response.removeHeader(name);
        response.writeHead(404).end();
      });
    },
    async close() {},
  };
}

/** The addresses that a list of versions gives to the files. */
function readVersions(folder: string, list: string): Set<string> {
  const [, ...lines] = String(inflateSync(readFileSync(join(folder, `${list}.zip`)))).split('\n');
  return new Set(lines.filter(Boolean).map((line) => `/${encodeURI(line.slice(line.indexOf(':') + 1))}`));
}
