import type { Picture } from '../../format/picture';
import { arena } from './arena';
import { branches } from './branches';
import { trophies } from './cups';

export const battlePictures: Picture[] = [...arena, ...trophies, ...branches];
