import { readFileSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import { createServer, createServerModuleRunner } from 'vite';
import { refusal } from './refusal';

/** What the open pages are to be told: without an error, to load the new world. */
export interface WorldNews {
  error?: { message: string; stack: string };
}

/**
 * Makes the world anew whenever a source is saved, and tells the process that has started this one. The modules stay
 * loaded, and only those that a change reaches are run again.
 */
export async function run(): Promise<void> {
  process.on('disconnect', () => process.exit());
  const sources = await createServer({
    configFile: false,
    publicDir: false,
    appType: 'custom',
    logLevel: 'silent',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, hmr: false, ws: false, watch: { ignored: ['**/build/**', '**/.data/**'] } },
  });
  const modules = createServerModuleRunner(sources.environments.ssr, { hmr: false });
  let version = currentVersion();
  const make = async ({ learn = false } = {}) => {
    try {
      const { faultsOfTables } = await modules.import<typeof import('../world/build/index')>('/world/build/index.ts');
      const faults = await faultsOfTables();
      if (faults.length > 0) throw refusal(faults.join('\n'));
      const { prepareWorld } = await modules.import<typeof import('./world')>('/scripts/world.ts');
      await prepareWorld({ quiet: true, learn });
      if (version !== currentVersion()) tell({});
      version = currentVersion();
    } catch (error) {
      // Whatever comes after it takes the message away.
      version = '';
      const { message, stack = '' } = error as Error;
      const places = stack.split('\n').filter((line) => /^ +at .*\/world\//.test(line));
      console.error(['The world stays as it was:', message, ...places].join('\n'));
      tell({ error: { message, stack: places.join('\n') } });
    }
  };

  let making = make({ learn: true });
  let isStale = false;
  sources.watcher.on('all', () => {
    if (isStale) return;
    isStale = true;
    // Many files can be saved at once.
    making = making
      .then(() => pause(50))
      .then(() => {
        isStale = false;
        return make();
      });
  });
}

const tell = (news: WorldNews) => process.send?.(news);

/** Changes with every file that the game loads. */
const currentVersion = () => readFileSync('build/world/versions.json', 'utf8');
