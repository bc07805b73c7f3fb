import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { refusal } from './refusal';

/** The folders of `src/`, the lowest first. Each may import from those before it. */
const floors = [
  'foundation',
  'engine',
  'kit',
  'platform',
  'link',
  'ui',
  'data',
  'scene',
  'walkers',
  'park',
  'shop',
  'social',
  'visitors',
  'battle',
  'dig',
  'sidegames',
  'progression',
  'devtools',
  'boot',
  'hand',
];

const imported = /^(?:import|export|\} from)\b.*?'(\.[^']+)';$|\bimport\('(\.[^']+)'\)/gm;

/** What is wrong with the imports of a source file, a sentence each. Paths begin at the project's folder. */
export function checkImports(file: string, text: string): string[] {
  const [top, floor, inside] = file.split('/');
  const targets = [...text.matchAll(imported)].map(([, from, late]) => posix.join(posix.dirname(file), from ?? late));
  if (top === 'world') {
    const strays = targets.filter((target) => target.startsWith('src/'));
    return strays.map((target) => `${file} imports ${target}: the world knows nothing of the program that shows it.`);
  }
  // What lies beside the floors enters the game, from above.
  if (!inside) return [];
  const own = floors.indexOf(floor);
  if (own < 0) return [`${file} lies on no floor: give ${floor}/ its place in scripts/floors.ts.`];
  return targets
    .filter((target) => target.startsWith('src/') && floors.indexOf(target.split('/')[1]) > own)
    .map(
      (target) =>
        `${file} imports ${target}, which lies higher: declare a slot in ${floor}/ and let boot/slots.ts fill it, or move what you need down.`,
    );
}

/** Checks that all imports go down; tests may look anywhere. */
export function run(): void {
  const files = ['src', 'world'].flatMap((top) =>
    readdirSync(top, { recursive: true, encoding: 'utf8' }).map((file) => `${top}/${file.replaceAll('\\', '/')}`),
  );
  const faults = files
    .filter((file) => /(?<!\.test)\.ts$/.test(file))
    .flatMap((file) => checkImports(file, readFileSync(file, 'utf8')));
  if (faults.length > 0) throw refusal(faults.join('\n'));
}
