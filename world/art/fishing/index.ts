import type { Picture } from '../../format/picture';

export const fishingPictures: Picture[] = [];
