/*
 * Joins the marks and the play cards into one list.
 */
import type { Picture } from '../../format/picture';
import { marks } from './marks';
import { playCards } from './plays';

export const expeditionsPictures: Picture[] = [...marks, ...playCards];
