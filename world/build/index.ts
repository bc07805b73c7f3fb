import { existsSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { askedByCode } from './asked';
import { charactersInUse, makeFonts, wholeFonts } from './fonts';
import type { World } from './make';
import { Output, readJson, writeWhole } from './output';
import { digest, fingerprint, root } from './sources';

interface Built {
  /** Changes with everything that the last build was made from. */
  state: string;
  /** Address to key of its files. */
  files: Record<string, string>;
  missing: string[];
}

export interface WorldReport {
  /** What the tables have wrong, and what is asked for and isn't there; the game shows a placeholder instead. */
  missing: string[];
  /** Addresses of the files that were made anew. */
  written: readonly string[];
  /** Where they all lie. */
  folder: string;
}

const folder = join(root, 'build');

export interface BuildOptions {
  /** A published world lacks the sample screens, and knows no developers. */
  published?: boolean;
  /** Looks at everything also when nothing has changed: a process that stays is quicker from then on. */
  learn?: boolean;
}

/**
 * Turns the world's sources into the files that the game loads. Does only what has changed: so those for players lie apart from those
 * for whoever develops, and neither are made anew after the others.
 */
export async function buildWorld({ published = false, learn = false }: BuildOptions = {}): Promise<WorldReport> {
  const target = join(folder, published ? 'published' : 'world');
  const memory = join(folder, published ? 'cache/published.json' : 'cache/built.json');
  const release = await takeTurn(join(folder, 'lock'));
  try {
    const built = readJson<Built>(memory, { state: '', files: {}, missing: [] });
    const characters = charactersInUse();
    const byCode = askedByCode();
    const lock = readFileSync(join(root, 'package-lock.json'));
    const sources = fingerprint('world/build/index.ts');
    const state = digest(
      sources,
      characters,
      JSON.stringify([byCode, published]),
      lock,
      process.version,
      ...wholeFonts(),
    );
    if (state === built.state && existsSync(target) && !learn) {
      return { missing: built.missing, written: [], folder: target };
    }

    if (!existsSync(target)) console.log('Making pictures, sounds and fonts; the first time takes a minute…');
    const ended = statSync(memory, { throwIfNoEntry: false })?.mtimeMs;
    const output = new Output(target, built.files, ended, published);
    // Whoever comes after a build that is broken off looks at everything.
    writeWhole(memory, JSON.stringify({ ...built, state: '' } satisfies Built));
    const { makeWorld } = await import('./make');
    const world = await gatherWorld(published, characters);
    const unmade = await makeWorld(world, join(folder, 'cache'), output, byCode);
    const missing = [...(await faultsOfTables()), ...unmade];
    output.tidy();
    writeWhole(memory, JSON.stringify({ state, files: Object.fromEntries(output.keys), missing } satisfies Built));
    return { missing, written: output.written, folder: target };
  } finally {
    release();
  }
}

/** The sources are loaded only when something has changed: there are many. */
async function gatherWorld(published: boolean, characters: string): Promise<World> {
  const { pictures } = await import('../art/index');
  const screens = await import('../screens/index');
  const packages = published ? screens.packages : [...screens.packages, ...screens.samples];
  const { rigs } = await import('../rigs/index');
  const { effects } = await import('../effects/index');
  const { sounds } = await import('../sounds/index');
  const { makeConfig } = await import('../tables/index');
  const soundState = fingerprint('world/sounds/index.ts', 'world/build/sounds.ts');
  return {
    pictures,
    packages,
    rigs,
    effects,
    sounds,
    soundState,
    config: published ? { ...makeConfig(), GMs: [] } : makeConfig(),
    makeFonts: (output) => makeFonts(characters, output),
  };
}

/** What the tables have wrong, a line each. */
async function faultsOfTables(): Promise<string[]> {
  const { makeConfig } = await import('../tables/index');
  const { checkConfig } = await import('../tables/check');
  return checkConfig(makeConfig());
}

/** Two builds at once would tidy each other's files away: the second one waits until the first has ended. */
async function takeTurn(path: string): Promise<() => void> {
  mkdirSync(folder, { recursive: true });
  for (let waited = 0; ; waited += 1) {
    try {
      writeFileSync(path, String(process.pid), { flag: 'wx' });
      return () => rmSync(path, { force: true });
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
    }
    if (ownerIsGone(path)) {
      rmSync(path, { force: true });
      continue;
    }
    if (waited === 10) console.log('Another build of the world is running; this one waits for it.');
    await pause(100);
  }
}

function ownerIsGone(path: string): boolean {
  try {
    process.kill(Number(readFileSync(path, 'utf8')), 0);
    return false;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ESRCH';
  }
}
