import { setTimeout as pause } from 'node:timers/promises';
import { createServer, createServerModuleRunner } from 'vite';
import { type NewValue, newValues } from '../world/tables/newValues';
import type { ConfigSections } from '../world/tables/types';
import { refusal } from './refusal';

/** What the open pages are to be told: what is wrong, or new values of the tables; with neither, to load the new world. */
export interface WorldNews {
  error?: { message: string; stack: string };
  values?: NewValue[];
}

/** The archive of the tables, and the lists in which all files stand. */
const ofTables = /^(config|[0-9a-f]{32})\.zip$|^versions\.json$/;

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

  /** The tables as the open pages have them. */
  let told: ConfigSections | undefined;
  let isLate = false;
  let isBroken = false;
  const readTables = async () => {
    const { makeConfig } = await modules.import<typeof import('../world/tables/index')>('/world/tables/index.ts');
    const { checkConfig } = await modules.import<typeof import('../world/tables/check')>('/world/tables/check.ts');
    const config = makeConfig();
    const faults = checkConfig(config);
    if (faults.length > 0) throw refusal(faults.join('\n'));
    return config;
  };
  const followTables = async () => {
    const config = await readTables();
    const values = newValues(told, config);
    told = config;
    if (values?.length) tell({ values });
    isLate ||= !values;
  };
  const makeFiles = async (learn = false) => {
    const { prepareWorld } = await modules.import<typeof import('./world')>('/scripts/world.ts');
    const { written } = await prepareWorld({ quiet: true, learn });
    if (isLate || written.some((address) => !ofTables.test(address))) tell({});
    else if (isBroken) tell({ values: [] });
    isLate = isBroken = false;
  };
  /** Answers whether it went well; if not, everybody is told why. */
  const attempt = async (work: () => Promise<void>) => {
    try {
      await work();
      return true;
    } catch (error) {
      isBroken = true;
      const { message, stack = '' } = error as Error;
      const places = stack.split('\n').filter((line) => /^ +at .*\/world\//.test(line));
      console.error(['The world stays as it was:', message, ...places].join('\n'));
      tell({ error: { message, stack: places.join('\n') } });
      return false;
    }
  };

  let reading = attempt(async () => {
    told = await readTables();
  });
  let making = reading.then((isSound) => isSound && attempt(() => makeFiles(true)));
  let isStale = false;
  sources.watcher.on('all', () => {
    if (isStale) return;
    isStale = true;
    reading = reading
      // Many files can be saved at once.
      .then(() => pause(50))
      .then(() => {
        isStale = false;
        return attempt(followTables);
      });
    making = Promise.all([reading, making]).then(([isSound]) => isSound && attempt(makeFiles));
  });
}

const tell = (news: WorldNews) => process.send?.(news);
