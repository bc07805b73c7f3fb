import { amounts } from './check/amounts';
import { cells, missingTables } from './check/cells';
import { digLevels, fragments, presets, skeletons } from './check/digs';
import { fights, rings, upgrades, waters } from './check/games';
import { dailyMissions, functions, targets } from './check/goals';
import { guideSteps, guidesCanEnd } from './check/guides';
import { type Made, unmade } from './check/made';
import { lengths, positions, rising, sequences, vornLevels } from './check/order';
import { layout, machines, pageParts, roads } from './check/park';
import { type Rule, read } from './check/reading';
import { references } from './check/references';
import { items, shop, videos } from './check/shop';
import type { ConfigSections } from './types';

export { type Made, madeOf } from './check/made';

const rules: Rule[] = [
  cells,
  references,
  sequences,
  vornLevels,
  lengths,
  positions,
  rising,
  digLevels,
  skeletons,
  fragments,
  presets,
  layout,
  pageParts,
  roads,
  machines,
  functions,
  targets,
  dailyMissions,
  guideSteps,
  guidesCanEnd,
  amounts,
  items,
  shop,
  videos,
  fights,
  rings,
  waters,
  upgrades,
];

/**
 * Reads the whole configuration and answers one line for each thing that is wrong: table, row and column, and what the
 * matter is. Nothing in the game looks twice at its tables, so the world's build, the tests and the start ask here.
 */
export function checkConfig(config: ConfigSections, made?: Made): string[] {
  const missing = missingTables(config);
  if (missing.length > 0) return missing;
  // Remembers the section that was read last: a rule that stumbles over a hole in it can still name it.
  let section = '';
  const watched = {} as ConfigSections;
  for (const name of Object.keys(config) as (keyof ConfigSections)[]) {
    Object.defineProperty(watched, name, {
      enumerable: true,
      get() {
        section = name;
        return config[name];
      },
    });
  }
  const reading = read(watched);
  const lines: string[] = [];
  for (const rule of rules) {
    try {
      for (const line of rule(reading)) lines.push(line);
    } catch (error) {
      lines.push(`${section}: lacks a part that the game reads (${(error as Error).message})`);
    }
  }
  return made ? [...lines, ...unmade(reading, made)] : lines;
}
