import type { PackageDef } from '../format/screen';
import { parkLevel } from './dialogs/parkLevel';
import { eggBox } from './eggBox';
import { frameEffect } from './frameEffect';
import { gameUi } from './game';
import { loader } from './loader';
import { sampler } from './sampler';

/** The packages in the order in which the game loads them. */
export const packages: PackageDef[] = [loader, gameUi, frameEffect, eggBox, parkLevel];

/** Screens for those who make screens; no part of the game. */
export const samples: PackageDef[] = [sampler];
