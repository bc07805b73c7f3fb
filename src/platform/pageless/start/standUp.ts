import type { GroundHost } from './GroundHost';
import { HostGround } from './HostGround';
import { completeLanguage, language } from './language';

/**
 * What the game's script finds in its world: the host under the names by which the game knows it, the ground, and the parts of
 * the language that phones lack. The package's `game.js` calls it before all else.
 */
export function standUp(names: { wx: GroundHost }): object {
  const ground = new HostGround(names.wx);
  completeLanguage();
  return { ...language, ...names, ground };
}
