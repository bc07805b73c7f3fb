import { RpcDataBase } from './RpcDataBase';

/** The buildings of the park. */
export class ParkData extends RpcDataBase {}
