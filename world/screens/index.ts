import type { PackageDef } from '../format/screen';
import { gameUi } from './game';
import { sampler } from './sampler';

/** The packages in the order in which the game loads them. */
export const packages: PackageDef[] = [gameUi, sampler];
