import { expect, it } from 'vitest';
import { speciesIds, topLevel, vornPicture } from '../../names';
import { resetIds } from '../draw/parts';
import { creaturePictures } from './pictures';

it('shows each level of a species by a look of its own, in cells and as a head', () => {
  const drawn = new Map(creaturePictures.map(({ name, draw }) => [name, draw]));
  for (const kind of ['icon', 'head'] as const) {
    for (const species of speciesIds) {
      const looks = Array.from({ length: topLevel(species) }, (_, i) => {
        resetIds();
        return drawn.get(vornPicture(species, i + 1, kind))!();
      });
      expect(new Set(looks).size, `${kind} of species ${species}`).toBe(looks.length);
    }
  }
});
