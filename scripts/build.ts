import { build } from 'vite';
import { refusal } from './refusal';
import { prepareWorld } from './world';

/** Makes the static web game in dist/: any web server can serve it, from any folder. */
export async function run(): Promise<void> {
  const { missing } = await prepareWorld({ published: true });
  if (missing.length > 0) throw refusal('The game is not published with placeholders in it.');
  await build({ logLevel: 'warn' });
  console.log('The game lies in dist/.');
}
