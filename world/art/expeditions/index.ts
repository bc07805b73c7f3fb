import type { Picture } from '../../format/picture';

export const expeditionsPictures: Picture[] = [];
