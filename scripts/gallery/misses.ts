import { loader } from '../../src/engine/load/Loader';
import { missSlot } from '../../src/kit/missSlot';

const misses = new Set<string>();

/** From now on it is noted what the running game asks its screens for and doesn't find. */
export function noteMisses(): void {
  missSlot.fill({ tell: (miss) => misses.add(`${miss}, asked for by ${asker()}`) });
  loader.on('error', null, (url: string) => misses.add(`there is no file "${url}"`));
}

/** What was missed since the last call. */
export function takeMisses(): string[] {
  const taken = [...misses].sort();
  misses.clear();
  return taken;
}

/** Who stands between the screen and the code that wants something of it. */
const between = /\/(scripts\/gallery|src\/kit|src\/foundation\/Slot|src\/ui\/UILookup)/;

/** The code that asked, as "HabitatDlg._fill". */
function asker(): string {
  const frames = new Error().stack!.split('\n').slice(1);
  const first = frames.find((frame) => !between.test(frame)) ?? '';
  return /at (?:new |async )?([\w$.]+)/.exec(first)?.[1] ?? 'someone';
}
