import { visitors } from '../art/people/looks';
import type { RigSource } from '../format/rig';
import { type Growth, speciesIds } from '../names';
import { makeGuide } from './guide';
import { makeVisitor } from './person';
import { makeSeller } from './seller';
import { makeVorn } from './vorn';

const growths: readonly Growth[] = [1, 2, 3];

/** Made on the first request, and the same from then on. */
function kept<T>(make: () => T): () => T {
  let made: T | undefined;
  return () => {
    made ??= make();
    return made;
  };
}

/** Every figure of the world. Built on request: drawing them all takes a while. */
export const rigs: { name: string; make: () => RigSource }[] = [
  ...speciesIds.flatMap((species) =>
    growths.map((growth) => ({ name: `vorn_${species}_${growth}`, make: kept(() => makeVorn(species, growth)) })),
  ),
  ...Object.keys(visitors).map((name) => ({ name: `visitor_${name}`, make: kept(() => makeVisitor(name)) })),
  { name: 'guide', make: kept(makeGuide) },
  { name: 'seller', make: kept(makeSeller) },
];
