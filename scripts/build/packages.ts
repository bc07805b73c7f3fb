import { cp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type BuildEnvironmentOptions, build } from 'vite';
import { parts } from '../../src/platform/pageless/start/parts';
import { hosts, server } from '../../world/hosts';
import { refusal } from '../refusal';
import { browserNames } from './browserNames';
import { addFontLicences } from './fontLicences';
import { makeHostFonts } from './hostFonts';

type Host = keyof typeof hosts;

const megabyte = 1024 * 1024;
/** The narrowest limits among the hosts. */
const limits = { main: 4 * megabyte, all: 20 * megabyte };

/** Bytes of a package: of what comes at its start, and of all. */
type Sizes = Record<keyof typeof limits, number>;

/** Of other kinds, hosts upload no files. */
const uploaded = /\.(js|json|png|jpg|mp3|wav|obj|zip|ttf|txt)$/;

/** What the world makes for the page around the game. */
const forPages = 'page';

const folders = parts.map((name) => ({ name, root: `${name}/` }));

/** Part of each host's `game.json`. On iPhones only the modes named here have WebGL 2. */
const wishes: Record<Host, object> = {
  wx: {
    iOSHighPerformance: true,
    'iOSHighPerformance+': true,
    subpackages: folders,
    parallelPreloadSubpackages: ['UI', 'img', 'rig', 'sound'].map((name) => ({ name })),
  },
  qq: { supportJIT: true, subpackages: folders },
  tt: { enableIOSHighPerformanceMode: true, enableIOSHighPerformanceModePlus: true, subPackages: folders },
};

/** By these names the game knows its host. */
const names: Record<Host, string> = { wx: '{ wx }', qq: '{ wx: qq, qq }', tt: '{ wx: tt, tt }' };

/**
 * The game for hosts of mini-games, which have no page: in the folder, one package for each, ready for the host's developer tool.
 * Answers how many bytes they have.
 */
export async function buildPackages(
  folder: string,
  { input = 'src/mainPageless.ts', address = server, world = 'build/world' } = {},
): Promise<Sizes> {
  const [first, ...others] = Object.keys(hosts) as Host[];
  await buildCommon(join(folder, first), input, address, world);
  for (const host of others) {
    await rm(join(folder, host), { recursive: true, force: true });
    await cp(join(folder, first), join(folder, host), { recursive: true });
  }
  for (const host of [first, ...others]) await addHostFiles(join(folder, host), host);
  return measure(join(folder, first));
}

/** What is the same for all: the scripts, the fonts, and the world's files beside them. */
async function buildCommon(folder: string, input: string, address: string, world: string): Promise<void> {
  await buildScript(
    input,
    'park.js',
    { outDir: folder, emptyOutDir: true, license: { fileName: 'licences.txt' } },
    { address, world },
  );
  await buildScript('src/platform/pageless/start/standUp.ts', 'start.js', {
    outDir: folder,
    license: false,
  });
  const script = join(folder, 'park.js');
  await writeFile(script, inWorldOfItsOwn(await readFile(script, 'utf8')));
  await rm(join(folder, forPages), { recursive: true, force: true });
  await removeShellSounds(join(folder, 'sound'));
  await makeHostFonts(join(folder, 'fonts'));
  await addFontLicences(join(folder, 'licences.txt'));
  // Each part has a script that runs when it has come. QQ wants a function in it.
  for (const { root } of folders) await writeFile(join(folder, root, 'game.js'), 'module.exports = function () {};\n');
}

/** Effects lie there a second time, for native shells. */
async function removeShellSounds(folder: string): Promise<void> {
  for (const file of await readdir(folder)) if (file.endsWith('.ogg')) await rm(join(folder, file));
}

async function buildScript(
  input: string,
  name: string,
  options: BuildEnvironmentOptions,
  { address = '', world = '' } = {},
): Promise<void> {
  await build({
    logLevel: 'warn',
    publicDir: world || false,
    define: {
      'import.meta.env.VITE_GAME_SERVER': address ? JSON.stringify(address) : 'undefined',
      'import.meta.env.VITE_APP_ID': JSON.stringify(hosts.wx.app),
      // The world's files lie in the package.
      'import.meta.env.VITE_RESOURCES': '""',
    },
    build: {
      // The oldest phones on which the hosts have WebGL 2.
      target: ['chrome86', 'ios14'],
      modulePreload: false,
      emptyOutDir: false,
      ...options,
      rolldownOptions: {
        // Only code that looks for a page's modules asks for it.
        checks: { emptyImportMeta: false },
        input,
        preserveEntrySignatures: 'strict',
        output: { format: 'cjs', entryFileNames: name, codeSplitting: false },
      },
    },
  });
}

/**
 * The game's script as a function of its global object. The hosts' developer tools have a browser's names, which phones lack: of
 * all that the script asks for, it finds only what this object holds.
 */
function inWorldOfItsOwn(script: string): string {
  const words = new Set(script.match(/[\w$]+/g));
  const hidden = browserNames.filter((name) => words.has(name));
  const world = `var { ${hidden.join(', ')} } = globalThis;`;
  // The script's own names may be the same, so it needs a scope below.
  return `module.exports = function (globalThis) {\n'use strict';\n${world}\n(function () {\n${script}\n})();\n};\n`;
}

async function addHostFiles(folder: string, host: Host): Promise<void> {
  const { app } = hosts[host];
  const json = (name: string, content: object) =>
    writeFile(join(folder, name), `${JSON.stringify(content, null, 2)}\n`);
  await json('game.json', { deviceOrientation: 'portrait', ...wishes[host] });
  await json('project.config.json', {
    appid: app,
    projectname: 'vorn-park',
    compileType: 'game',
    libVersion: 'latest',
    // QQ's tool has names of its own for both.
    ...(host === 'qq' && { qqappid: app, qqLibVersion: 'latest' }),
    // The scripts have been translated and minified already.
    setting: { es6: false, minified: false, urlCheck: true },
  });
  const start = `const { standUp } = require('./start.js');\n\nconst world = standUp(${names[host]});\nrequire('./park.js')(world);\n`;
  await writeFile(join(folder, 'game.js'), start);
}

async function measure(folder: string): Promise<Sizes> {
  const sizes = { main: 0, all: 0 };
  for (const file of await readdir(folder, { recursive: true, withFileTypes: true })) {
    if (!file.isFile()) continue;
    const path = join(file.parentPath, file.name);
    if (!uploaded.test(path)) throw refusal(`Hosts of mini-games don't take this file: ${path}`);
    const { size } = await stat(path);
    sizes.all += size;
    if (!folders.some(({ root }) => path.startsWith(join(folder, root)))) sizes.main += size;
  }
  return sizes;
}

/** Hosts take no packages beyond their limits. With pictures as developers have them, each would be. */
export function refuseLarge(sizes: Sizes): void {
  for (const part of ['main', 'all'] as const) {
    if (sizes[part] <= limits[part]) continue;
    throw refusal(
      `The packages are too large for mini-game hosts: ${part} has ${sizes[part]} bytes of ${limits[part]}.`,
    );
  }
}
