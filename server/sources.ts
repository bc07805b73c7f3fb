import { type ChildProcess, fork } from 'node:child_process';
import type { Server } from 'node:http';
import { createServer, type HotPayload, type Plugin, type ViteDevServer } from 'vite';
import { worldNews } from '../world/format/newValues';
import type { Follow, Page } from './main';

/** They hold the server's secret, too, and change all the time. */
const playersFiles = '**/.data/**';
const usuallyDenied = ['.env', '.env.*', '*.{crt,pem}', '**/.git/**'];

/** The page's server would open files in an editor of this machine, for whoever asks: also for a link on a website. */
const withoutEditor: Plugin = {
  name: 'without-editor',
  configureServer({ middlewares }) {
    middlewares.use('/__open-in-editor', (_request, response) => void response.writeHead(404).end());
  },
};

/** The page as its sources are now, for whoever develops the game. */
export async function openSources(server: Server, follow?: Follow): Promise<Page> {
  const page = await createServer({
    plugins: [withoutEditor],
    server: {
      middlewareMode: true,
      ws: { server },
      hmr: Boolean(follow),
      watch: follow ? { ignored: [playersFiles] } : null,
      fs: { deny: [...usuallyDenied, playersFiles] },
    },
    logLevel: 'warn',
  });
  const follower = follow ? followWorld(page) : null;
  page.watcher.on('all', async (_event, file) => {
    try {
      // Takes the last mistake off the pages. Vite's own news of a mended one would begin the game anew.
      if (await follow?.(file)) page.ws.send({ type: 'custom', event: worldNews.made });
    } catch (error) {
      console.error(error);
      const { message, stack = '' } = error as Error;
      // Nobody else would hear of it before it is mended.
      if (page.ws.clients.size) page.ws.send({ type: 'error', err: { message, stack } });
    }
  });
  return {
    answer: page.middlewares,
    // By this link the page follows its sources.
    links: ({ headers }) => headers['sec-websocket-protocol']?.startsWith('vite') ?? false,
    close() {
      follower?.kill();
      return page.close();
    },
  };
}

/** The world is made anew in a process of its own, while this one goes on answering. Errors lie over the running game. */
function followWorld({ ws }: ViteDevServer): ChildProcess {
  /** Told also to pages that open before it is mended. */
  let mistake: HotPayload | null = null;
  ws.on('vite:client:connect', (_, page) => {
    if (mistake) page.send(mistake);
  });
  return fork('scripts/run.mjs', ['follow']).on('message', (news: HotPayload) => {
    mistake = news.type === 'error' ? news : null;
    ws.send(news);
  });
}
