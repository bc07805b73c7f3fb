import { RpcDataBase } from './RpcDataBase';

/** What the player has dug. */
export class DigData extends RpcDataBase {}
