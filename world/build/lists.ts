import { createHash } from 'node:crypto';
import { deflateSync } from 'node:zlib';
import type { Output } from './output';
import type { AtlasEntry } from './packages';

const stream = (text: string) => deflateSync(text, { level: 9 });

export interface PackageFiles {
  path: string;
  atlases: AtlasEntry[];
}

/** Writes the tables' archive; which files belong to a package is known only here. */
export async function writeTables(config: Record<string, unknown>, packages: PackageFiles[], output: Output) {
  const loads = Object.values((config.PackageLoadCfg ?? {}) as Record<string, { path: string; resources: object[] }>);
  for (const load of loads) {
    const files = packages.find(({ path }) => path === load.path);
    if (!files) continue;
    load.resources = [{ url: `${load.path}.obj`, type: 'buffer' }, ...files.atlases];
  }
  await output.putBytes('config.zip', stream(JSON.stringify(config)));
}

/** Writes the local settings and the list of files that are packed with the program: none yet. */
export async function writeSettings(output: Output): Promise<void> {
  await output.putBytes('local/gameset.json', JSON.stringify({ resourceLocal: true }));
  await output.putBytes('local/local_cdn.zip', stream('MLIST\n'));
}

/**
 * Writes the list of versions: each file under an address that changes with its content. "versions.json" tells the server
 * the list's name.
 */
export async function writeVersions(output: Output): Promise<void> {
  const lines = [...output.keys]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([address, key]) => `${address}:${address}?v=${key.slice(0, 8)}\n`)
    .join('');
  const name = createHash('md5').update(lines).digest('hex');
  await output.putBytes(`${name}.zip`, stream(`MVER 1 ${name}\n${lines}`));
  await output.putBytes('versions.json', JSON.stringify({ Resource: name }));
}
