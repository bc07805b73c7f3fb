import { RpcDataBase } from './RpcDataBase';

/** Explorers and their expeditions. */
export class ExploreData extends RpcDataBase {}
