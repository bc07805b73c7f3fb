import type { Picture } from '../../format/picture';

export const socialPictures: Picture[] = [];
