// The one door to every command: node scripts/run.mjs <command>. Plain JavaScript, since on a fresh clone nothing else runs.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = dirname(dirname(fileURLToPath(import.meta.url)));
const commands = [
  ...['start', 'test', 'build', 'serve', 'bench', 'gallery', 'world'],
  ...['preview', 'figures', 'economy', 'battles', 'shot'],
  ...['floors', 'follow'],
];

/** They serve or pack the page. */
const needVite = ['start', 'follow', 'build', 'bench', 'gallery', 'preview', 'shot'];

/** Names of the packages that the lock file asks for and this machine lacks, or has in another version. */
function missingPackages() {
  const installed = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(installed)) return ['all'];
  const wanted = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8')).packages;
  const present = JSON.parse(readFileSync(installed, 'utf8')).packages;
  return Object.keys(wanted).filter(
    (name) => name && !wanted[name].optional && wanted[name].version !== present[name]?.version,
  );
}

function install() {
  const missing = missingPackages();
  if (missing.length === 0) return;
  // "ci" empties node_modules first: right for a fresh clone, but not below a game that is running from it.
  const fresh = missing[0] === 'all';
  console.log(fresh ? 'Installing packages…' : `Installing ${missing.length} changed packages…`);
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  const result = spawnSync(npm, [...(fresh ? ['ci'] : ['install', '--no-save']), '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (result.status !== 0) {
    console.error('The packages could not be installed; npm says why above.');
    process.exit(1);
  }
}

const [command, ...args] = process.argv.slice(2);
if (!commands.includes(command)) {
  console.error(`Usage: node scripts/run.mjs ${commands.join(' | ')}`);
  process.exit(2);
}
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`This needs Node.js 20.19 or newer; here runs ${process.version}.`);
  process.exit(1);
}
process.chdir(root);
// Whoever develops may have it set otherwise, and would publish the developers' tools with the game.
if (command === 'build') process.env.NODE_ENV = 'production';
install();
// What comes after tsx it looks through for TypeScript: with all of Vite that took longer than the rest of a start.
if (needVite.includes(command)) await import('vite');
const { register } = await import('tsx/esm/api');
register();
// Some commands read their words by themselves, as programs do.
process.argv.splice(2, 1);
try {
  const { run } = await import(`./${command}.ts`);
  await run?.(args);
} catch (error) {
  console.error(error instanceof Error && error.name === 'Refusal' ? error.message : error);
  process.exit(1);
}
