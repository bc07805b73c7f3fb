import { existsSync } from 'node:fs';
import { GameServer } from '../server/game/GameServer';
import { openPublished } from '../server/published';
import { keepOpen } from './keepOpen';
import { refusal } from './refusal';
import { readSettings } from './settings';

const folder = 'dist';

/** The built game and its server, for everybody. */
export async function run(): Promise<void> {
  if (!existsSync(folder)) throw refusal('There is no built game yet: npm run build makes it.');
  const { ports, address, game, players } = readSettings({ isPublic: true });
  const server = { ...address, page: openPublished(folder), game: new GameServer({ ...game, world: folder }) };
  console.log(`The park is open: ${await keepOpen(ports, server)}`);
  // A misspelt name of a setting would send them elsewhere without a word.
  console.log(`Its players lie in ${players}.`);
}
