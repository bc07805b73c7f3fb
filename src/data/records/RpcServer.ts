import { FastDict } from '../../foundation/ferrun/FastDict';
import { GameDataKey } from '../../foundation/storageKeys';
import { WS } from '../../link/WS';
import { DigData } from './DigData';
import { ExploreData } from './ExploreData';
import { FuncData } from './FuncData';
import { ParkData } from './ParkData';
import { PowerData } from './PowerData';
import type { Fields, RpcDataBase } from './RpcDataBase';
import { SimuRpcProxy } from './SimuRpcProxy';
import { VornData } from './VornData';

/** The hub of the six saved records: builds them, gives each its part of the role data, and delivers messages to them. */
export class RpcServer {
  private static _instance: RpcServer | null = null;

  private readonly _proxy = new SimuRpcProxy();
  private readonly _dataDic = new FastDict<RpcDataBase>();
  private readonly _vornData = this._addRpcData(new VornData(GameDataKey.Bag_Data, this._proxy));
  private readonly _digData = this._addRpcData(new DigData(GameDataKey.Dig_Data, this._proxy));
  private readonly _parkData = this._addRpcData(new ParkData(GameDataKey.Scene_Data, this._proxy));
  private readonly _funcData = this._addRpcData(new FuncData(GameDataKey.Func_Data, this._proxy));
  private readonly _exploreData = this._addRpcData(new ExploreData(GameDataKey.Explore_Data, this._proxy));
  private readonly _powerData = this._addRpcData(new PowerData(GameDataKey.Power_Data, this._proxy));

  constructor() {
    if (RpcServer._instance) throw new Error('RpcServer constructed more than once!');
    RpcServer._instance = this;
    this._dataDic.forEach((_, record) => record._internal_init());
    // Pushes name no message, so no record could tell what to do with them.
    WS.me.reg('RPC', ({ MsgType }) => console.log('msg not implemented:', MsgType));
    this._dataDic.forEach((_, record) => record._internal_after_init());
  }

  /** The one hub; null before it is built. */
  static get me(): RpcServer | null {
    return RpcServer._instance;
  }

  static get vornData(): VornData {
    return RpcServer._instance!._vornData;
  }

  static get digData(): DigData {
    return RpcServer._instance!._digData;
  }

  static get parkData(): ParkData {
    return RpcServer._instance!._parkData;
  }

  static get funcData(): FuncData {
    return RpcServer._instance!._funcData;
  }

  static get exploreData(): ExploreData {
    return RpcServer._instance!._exploreData;
  }

  static get powerData(): PowerData {
    return RpcServer._instance!._powerData;
  }

  /** Hands every record its part of the player's data; only when all have theirs may one read another's. */
  syncData(roleData: Fields, again: boolean): void {
    this._dataDic.forEach((_, record) => record.sync(roleData, again));
    this._dataDic.forEach((_, record) => record.after_sync(roleData, again));
  }

  /** Delivers a message to the record of that type, inside this call. */
  syncMsg(msgType: string, name: string, payload?: unknown): void {
    const record = this._dataDic.getValue(msgType);
    if (!record) console.log('msg type not implemented:', msgType);
    else if (!record.msg(msgType, name, payload)) console.log('msg not implemented:', msgType, name);
  }

  private _addRpcData<Data extends RpcDataBase>(record: Data): Data {
    this._dataDic.setValue(record.msgType, record);
    return record;
  }
}
