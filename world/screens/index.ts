import type { PackageDef } from '../format/screen';
import { gameUi } from './game';
import { loader } from './loader';
import { sampler } from './sampler';

/** The packages in the order in which the game loads them. */
export const packages: PackageDef[] = [loader, gameUi];

/** Screens for those who make screens; no part of the game. */
export const samples: PackageDef[] = [sampler];
