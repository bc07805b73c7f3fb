import { amounts } from './check/amounts';
import { cells, missingTables } from './check/cells';
import { digLevels, fragments, presets, skeletons } from './check/digs';
import { fights, rings, waters } from './check/games';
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

const rules: Record<string, Rule> = {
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
};

/**
 * Reads the whole configuration and answers one line for each thing that is wrong: table, row and column, and what the
 * matter is. Nothing in the game looks twice at its tables, so the world's build, the tests and the start ask here.
 */
export function checkConfig(config: ConfigSections, made?: Made): string[] {
  const missing = missingTables(config);
  if (missing.length > 0) return missing;
  const reading = read(config);
  const lines: string[] = [];
  for (const [name, rule] of Object.entries(rules)) {
    try {
      for (const line of rule(reading)) lines.push(line);
    } catch (error) {
      // A rule stumbles over a part that isn't there at all.
      lines.push(`${name}: a table lacks a part that this rule reads (${(error as Error).message})`);
    }
  }
  return made ? [...lines, ...unmade(reading, made)] : lines;
}
