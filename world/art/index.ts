import type { Picture } from '../format/picture';

/** Every picture of the world, from all art modules. */
export const pictures: Picture[] = [];
