import type { Picture } from '../format/picture';
import { buildings } from './buildings/index';
import { creaturePictures } from './creatures/pictures';
import { diggingPictures } from './digging/index';
import { effectPictures } from './effects/index';
import { fossilPictures } from './fossils/pictures';
import { icons } from './icons/index';
import { interfacePictures } from './interface/index';
import { explorerPictures } from './people/explorers';
import { scenery } from './scenery/index';

/** Every picture of the world, from all art modules. */
export const pictures: Picture[] = [
  ...interfacePictures,
  ...icons,
  ...creaturePictures,
  ...explorerPictures,
  ...fossilPictures,
  ...diggingPictures,
  ...scenery,
  ...buildings,
  ...effectPictures,
];
