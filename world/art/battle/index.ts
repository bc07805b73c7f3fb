import type { Picture } from '../../format/picture';

export const battlePictures: Picture[] = [];
