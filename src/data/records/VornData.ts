import { RpcDataBase } from './RpcDataBase';

/** The player’s creatures: which species, how many of each, and where they are. */
export class VornData extends RpcDataBase {}
