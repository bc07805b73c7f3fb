import type { Picture } from '../../format/picture';

export const missionsPictures: Picture[] = [];
