import { prepareWorld } from '../../scripts/world';

/** Tests load the world's files as the game does: after a change, or in a fresh clone, they are made first. */
export default async function makeWorld(): Promise<void> {
  await prepareWorld({ quiet: true });
}
