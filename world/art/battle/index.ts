import type { Picture } from '../../format/picture';
import { arena } from './arena';
import { trophies } from './cups';

export const battlePictures: Picture[] = [...arena, ...trophies];
