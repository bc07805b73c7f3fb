import { expect, it } from 'vitest';
import { particles } from '../art/effects/particles';
import type { EffectNodeDef } from '../format/effect';
import { effects } from './index';

const below = (node: EffectNodeDef): EffectNodeDef[] =>
  (node.children ?? []).flatMap((child) => [child, ...below(child)]);

it.each(effects)('effect $name shows all that it holds', ({ root }) => {
  // The game plays only what lies below the root.
  expect(root.particles).toBeUndefined();
  for (const { name, particles: system } of below(root)) {
    if (!system) continue;
    expect(particles.map((picture) => picture.name)).toContain(system.picture);
    const born = (system.bursts ?? []).reduce((sum, { count }) => sum + count, 0);
    expect(born + (system.rate ?? 0), `${name} has particles`).toBeGreaterThan(0);
    expect(system.max, `${name} has room for a burst`).toBeGreaterThanOrEqual(born);
    for (const { at } of system.bursts ?? []) expect(at, `${name} bursts in time`).toBeLessThanOrEqual(system.duration);
  }
});
