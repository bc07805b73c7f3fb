import { GameServer } from '../server/game/GameServer';
import { keepOpen } from './keepOpen';
import { readSettings } from './settings';
import { prepareWorld } from './world';

/** The world, the server and the page in one process. */
export async function run(): Promise<void> {
  const { ports, address, game } = readSettings({ isPublic: false });
  await prepareWorld();
  const server = { ...address, follow: true, game: new GameServer(game) };
  console.log(`\n  The park is open: ${await keepOpen(ports, server)}\n`);
}
