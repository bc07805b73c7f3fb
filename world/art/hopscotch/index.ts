import type { Picture } from '../../format/picture';

export const hopscotchPictures: Picture[] = [];
