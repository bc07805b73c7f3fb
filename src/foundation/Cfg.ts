import type { ConfigSections } from '../../world/tables/types';

/**
 * The configuration, section by section. Empty until the archive is loaded, then replaced whole: read
 * `Cfg.SoundCfg` when you need it, and never keep a section of before.
 */
export const Cfg: ConfigSections = Object.create(null);

/** Puts another configuration in the place of the present one; without one, everything is gone. */
export function replaceCfg(sections: Partial<ConfigSections> | null): void {
  for (const name of Object.keys(Cfg)) delete Cfg[name as keyof ConfigSections];
  Object.assign(Cfg, sections);
}
