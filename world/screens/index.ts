import type { PackageDef } from '../format/screen';

/** The packages in the order in which the game loads them. */
export const packages: PackageDef[] = [];
