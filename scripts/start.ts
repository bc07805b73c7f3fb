import { FollowedGame } from './FollowedGame';
import { keepOpen } from './keepOpen';
import { openGame } from './openGame';
import { prepareWorld } from './world';

/** The world, the server and the page in one process. */
export async function run(): Promise<void> {
  const { ports, address, game } = openGame();
  await prepareWorld();
  const followed = new FollowedGame(game);
  const server = { ...address, game: followed, follow: (file: string) => followed.follow(file) };
  console.log(`\n  The park is open: ${await keepOpen(ports, server)}\n`);
}
