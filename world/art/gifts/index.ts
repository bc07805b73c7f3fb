import type { Picture } from '../../format/picture';

export const giftsPictures: Picture[] = [];
