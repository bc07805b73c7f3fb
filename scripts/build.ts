import { existsSync } from 'node:fs';
import { readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import { build, loadEnv } from 'vite';
import { licences } from '../vite.config';
import { server } from '../world/hosts';
import { addFontLicences } from './build/fontLicences';
import { buildPackages, refuseLarge } from './build/packages';
import { preload } from './build/preload';
import { refusal } from './refusal';
import { prepareWorld } from './world';

/** Makes the static web game in dist/, which any web server can serve from any folder, and the packages for mini-game hosts. */
export async function run(): Promise<void> {
  if (server && !/^https:\/\/./.test(server)) {
    throw refusal(`The server in world/hosts.ts must begin with "https://": ${server}`);
  }
  // Also from a file .env, as the page's build reads it.
  const { VITE_GAME_SERVER: pagesServer } = loadEnv('production', '.');
  if (pagesServer && !isAddress(pagesServer)) {
    throw refusal(`VITE_GAME_SERVER must read https://games.test/, and is: ${pagesServer}`);
  }
  const { missing, folder: world } = await prepareWorld({ published: true });
  if (missing.length > 0) throw refusal('The game is not published with placeholders in it.');
  // Whoever plays on this machine's server finds the old game until the new one is whole.
  const [draft, former] = ['build/dist', 'build/formerDist'];
  await build({ logLevel: 'warn', publicDir: world, build: { outDir: draft }, plugins: [preload(world)] });
  await addFontLicences(join(draft, licences));
  await squeeze(draft);
  if (existsSync('dist')) await rename('dist', former);
  await rename(draft, 'dist');
  await rm(former, { recursive: true, force: true });
  console.log(`The game lies in dist/. It asks ${pagesServer || 'the server from which it comes'}.`);
  const sizes = await buildPackages('build', { world });
  refuseLarge(sizes);
  const size = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
  console.log(
    `The packages for WeChat, QQ and Toutiao lie in build/wx, qq and tt: ${size(sizes.all)}, ${size(sizes.main)} of it at the start.`,
  );
  if (!server)
    console.log('They look for no server yet: world/hosts.ts says which one, and what the hosts call the game.');
}

const isAddress = (text: string) => /^https?:\/\/[^\s"'?#]+$/.test(text) && URL.canParse(text);

const unpacked = /\.(html|js|json|obj|wav|md)$/;

/** Packs files once for all who will ask for them; any web server that is told so takes the copies beside them. */
async function squeeze(folder: string): Promise<void> {
  const pack = async (path: string) => {
    const bytes = await readFile(path);
    const copies = { br: await promisify(brotliCompress)(bytes), gz: await promisify(gzip)(bytes, { level: 9 }) };
    for (const [ending, copy] of Object.entries(copies)) {
      if (copy.length < bytes.length * 0.9) await writeFile(`${path}.${ending}`, copy);
    }
  };
  const paths = (await readdir(folder, { recursive: true })).filter((path) => unpacked.test(path));
  await Promise.all(paths.map((path) => pack(join(folder, path))));
}
