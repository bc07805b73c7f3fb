import { RpcDataBase } from './RpcDataBase';

/** The functions that the player has unlocked. */
export class FuncData extends RpcDataBase {}
