import type { Picture } from '../format/picture';
import { creaturePictures } from './creatures/pictures';
import { icons } from './icons/index';
import { interfacePictures } from './interface/index';

/** Every picture of the world, from all art modules. */
export const pictures: Picture[] = [...interfacePictures, ...icons, ...creaturePictures];
