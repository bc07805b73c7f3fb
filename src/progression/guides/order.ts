import { Cfg } from '../../foundation/Cfg';

/**
 * The first guides, which hand the player on to each other: from the first dig to the open gate. All others wait for what they
 * explain: the second dig for `GateHabitat`, a pair of vorns for `Merge`, a new function for its own.
 */
const first = () => [Cfg.GuideName.Dig, Cfg.GuideName.Active, Cfg.GuideName.Park];

/** The guide that begins where this one ends. */
export function followUp(name: string): string | undefined {
  const at = first().indexOf(name);
  return at < 0 ? undefined : first()[at + 1];
}
