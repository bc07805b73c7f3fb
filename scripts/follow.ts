import { setTimeout as pause } from 'node:timers/promises';
import { createServer, createServerModuleRunner, type HotPayload } from 'vite';
import { newValues, worldNews } from '../world/format/newValues';
import { refusal } from './refusal';

/** Files that hold what a running game can take over, and the lists in which all files stand. */
const ofValues = /^(config|[0-9a-f]{32})\.zip$|^versions\.json$|\.obj$/;

/**
 * Makes the world anew whenever a source is saved, and lets the process that has started this one tell the open pages. A
 * running game takes over new values of tables and screens at once; the files are for the next start. The modules stay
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

  const readWorld = async () => {
    const { makeConfig } = await modules.import<typeof import('../world/tables/index')>('/world/tables/index.ts');
    const { checkConfig } = await modules.import<typeof import('../world/tables/check')>('/world/tables/check.ts');
    const { packages } = await modules.import<typeof import('../world/screens/index')>('/world/screens/index.ts');
    const { faultsOfPackages } =
      await modules.import<typeof import('../world/screens/check')>('/world/screens/check.ts');
    const tables = makeConfig();
    const faults = [...checkConfig(tables), ...faultsOfPackages(packages)];
    if (faults.length > 0) throw refusal(faults.join('\n'));
    return { tables, screens: Object.fromEntries(packages.map(({ name, components }) => [name, components])) };
  };
  /** As the open pages have it. */
  let told: Awaited<ReturnType<typeof readWorld>> | undefined;
  let isMoreThanValues = false;
  const tellValues = async () => {
    const world = await readWorld();
    const values = newValues(told, world);
    told = world;
    if (values?.length) {
      tell({ type: 'custom', event: worldNews.values, data: values });
      waits = true;
    }
    isMoreThanValues ||= !values;
  };
  const makeFiles = async (learn = false) => {
    const { prepareWorld } = await modules.import<typeof import('./world')>('/scripts/world.ts');
    const isAwaited = waits;
    waits = false;
    const { written } = await prepareWorld({ quiet: true, learn });
    if (isMoreThanValues || written.some((address) => !ofValues.test(address))) tell({ type: 'full-reload' });
    // Whatever else a page shows, such as an exception of the game, is no matter of the world's.
    else if (isAwaited) tell({ type: 'custom', event: worldNews.made });
    isMoreThanValues = false;
  };

  let reading = attempt(async () => {
    told = await readWorld();
  });
  let making = reading.then((isSound) => isSound && attempt(() => makeFiles(true)));
  let isStale = false;
  // Also for the server's mails: their letters lie in the fonts.
  sources.watcher.on('all', () => {
    if (isStale) return;
    isStale = true;
    reading = reading
      // Many files can be saved at once.
      .then(() => pause(50))
      .then(() => {
        isStale = false;
        return attempt(tellValues);
      });
    making = Promise.all([reading, making]).then(([isSound]) => isSound && attempt(makeFiles));
  });
}

/** Whether open pages wait for the next world: they have taken values, or show a mistake, which goes with it. */
let waits = false;
const tell = (news: HotPayload) => process.send?.(news);

/** Answers whether it went well. If not, terminal and pages say why. */
async function attempt(work: () => Promise<void>): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (error) {
    const { message, stack = '' } = error as Error;
    const places = stack.split('\n').filter((line) => /^ +at .*\/world\//.test(line));
    console.error(['The world stays as it was:', message, ...places].join('\n'));
    waits = true;
    tell({ type: 'error', err: { message, stack: places.join('\n') } });
    return false;
  }
}
