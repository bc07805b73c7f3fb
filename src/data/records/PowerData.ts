import { RpcDataBase } from './RpcDataBase';

/** The player’s stamina. */
export class PowerData extends RpcDataBase {}
