import { GameServer } from '../server/game/GameServer';
import { HostLogins, readApps } from '../server/game/HostLogins';
import { startServer } from '../server/main';
import { openStore } from '../server/store/openStore';
import { refusal } from './refusal';
import { prepareWorld } from './world';

const usualPort = 5173;

/** The world, the server and the page in one process. PORT and HOST choose where it listens. */
export async function run(): Promise<void> {
  await prepareWorld();
  const wish = process.env.PORT;
  const options = {
    host: process.env.HOST,
    follow: true,
    game: new GameServer({ store: openStore(), hosts: new HostLogins(readApps()) }),
  };
  const server = await startServer({ ...options, port: Number(wish ?? usualPort) }).catch((error) => {
    if (error.code !== 'EADDRINUSE') throw error;
    if (wish) throw refusal(`Port ${wish} is taken; choose another with PORT.`);
    return startServer(options);
  });
  console.log(`\n  The park is open: ${server.address}\n`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void server.close().then(() => process.exit(0)));
  }
}
