import { existsSync } from 'node:fs';
import { GameServer } from '../server/game/GameServer';
import { HostLogins, readApps } from '../server/game/HostLogins';
import { startServer } from '../server/main';
import { openPublished } from '../server/published';
import { openStore } from '../server/store/openStore';
import { refusal } from './refusal';

const folder = 'dist';

/** The built game and its server, for everybody. PORT, HOST and BASE say where they listen. */
export async function run(): Promise<void> {
  if (!existsSync(folder)) throw refusal('There is no built game yet: npm run build makes it.');
  const { PORT: port = '5173', HOST: host, BASE: base, PROXIES = '' } = process.env;
  const game = new GameServer({
    store: openStore(),
    hosts: new HostLogins(readApps()),
    world: folder,
    isPublic: true,
    proxies: PROXIES.split(',').filter(Boolean),
  });
  const options = { port: Number(port), host, base, page: openPublished(folder), game };
  const server = await startServer(options).catch((error) => {
    throw error.code === 'EADDRINUSE' ? refusal(`Port ${port} is taken; choose another with PORT.`) : error;
  });
  console.log(`The park is open: ${server.address}`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void server.close().then(() => process.exit(0)));
  }
}
