import type { Picture } from '../format/picture';
import { battlePictures } from './battle/index';
import { buildings } from './buildings/index';
import { badgePictures } from './creatures/badges';
import { creaturePictures } from './creatures/pictures';
import { diggingPictures } from './digging/index';
import { effectPictures } from './effects/index';
import { eggsPictures } from './eggs/index';
import { expeditionsPictures } from './expeditions/index';
import { fishingPictures } from './fishing/index';
import { fossilPictures } from './fossils/pictures';
import { giftsPictures } from './gifts/index';
import { hopscotchPictures } from './hopscotch/index';
import { icons } from './icons/index';
import { interfacePictures } from './interface/index';
import { companyPictures } from './people/company';
import { explorerPictures } from './people/explorers';
import { wavingPictures } from './people/waving';
import { scenery } from './scenery/index';

/** Every picture of the world, from all art modules. */
export const pictures: Picture[] = [
  ...interfacePictures,
  ...icons,
  ...creaturePictures,
  ...badgePictures,
  ...explorerPictures,
  ...companyPictures,
  ...wavingPictures,
  ...fossilPictures,
  ...diggingPictures,
  ...scenery,
  ...buildings,
  ...effectPictures,
  ...battlePictures,
  ...expeditionsPictures,
  ...fishingPictures,
  ...hopscotchPictures,
  ...eggsPictures,
  ...giftsPictures,
];
