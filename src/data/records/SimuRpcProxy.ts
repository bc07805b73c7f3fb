import { Rpc, type RpcProxy } from '../../foundation/ferrun/Apc';
import { GameDataKey } from '../../foundation/storageKeys';
import { digDrawsSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import { DigData } from './DigData';
import { type Operation, rpc } from './operations';
import { ParkData } from './ParkData';
import type { Detail } from './RpcDataBase';
import { RpcServer } from './RpcServer';

/** What lies in the ground of one dig. */
export interface DigStart {
  /** The fossils drawn, one to three. */
  fossil: number[];
  moneyNum: number;
  diamondNum: number;
  hireTicketNum: number;
  /** Ids of the other items, one entry each. */
  otherItems: number[];
  collects: number[];
  limit?: number;
  /** Decoys. */
  fakeNum: number;
}

/**
 * Answers the remote operations of the records on this device; none is ever sent. What an operation changes comes back to
 * the records as messages, all before the caller's continuation runs.
 */
export class SimuRpcProxy implements RpcProxy {
  // biome-ignore lint/suspicious/noExplicitAny: each operation has its own parameters
  process(operation: Operation, pars: any, callback: (...results: unknown[]) => void): void {
    const detail: Detail = { content: undefined, result: Rpc.Result.Success };
    const path = operation.API.remote;
    if (path === rpc.dig.start.API.remote) {
      detail.content = this._digStart(Number(pars.level));
      if (!detail.content) detail.result = Rpc.Result.Failed;
    } else if (path === rpc.dig.reward.API.remote) {
      this._digReward(pars.fossil);
    } else if (path === rpc.park.getTicketLobbyMoney.API.remote) {
      RpcServer.me!.syncMsg(GameDataKey.Scene_Data, ParkData.sceneMsg.getTicketLobbyMoney, pars);
    } else if (path === rpc.park.getStoreMoney.API.remote) {
      RpcServer.me!.syncMsg(GameDataKey.Scene_Data, ParkData.sceneMsg.getStoreMoney, pars);
    }
    callback(detail.content, detail.result === Rpc.Result.Success, detail);
  }

  private _digStart(level: number): DigStart | undefined {
    const draws = digDrawsSlot.use;
    const fossil = draws.randomFossilByScene(level);
    if (!fossil) return undefined;
    const fragments = fossil.reduce((sum, id) => sum + (TableServer.fossilTable.getFossil(id)?.part.length ?? 0), 0);
    const collects = draws.randomCollects(level);
    const limit = draws.randomLimitItem(level) ?? undefined;
    const fakeNum = draws.randomFakeNum(level);
    // Goods get the room that everything else leaves.
    const others = fragments + collects.length + fakeNum + (limit === undefined ? 0 : 1);
    const goods = draws.randomItem(level, others);
    return {
      fossil,
      moneyNum: goods.money,
      diamondNum: goods.diamond,
      hireTicketNum: goods.hireTicket,
      otherItems: goods.other,
      collects,
      limit,
      fakeNum,
    };
  }

  /** Takes the fossils got out of the pools they came from. The screen itself credits fossils and items. */
  private _digReward(fossils: (number | null | undefined)[]): void {
    const { poolById, compensation } = DigData.digMsg;
    let isNothingGot = true;
    for (const [place, fossil] of fossils.entries()) {
      if (!fossil) continue;
      isNothingGot = false;
      const value = digDrawsSlot.use.getFragment(place);
      if (value) RpcServer.me!.syncMsg(GameDataKey.Dig_Data, poolById, { id: place + 1, value });
    }
    RpcServer.me!.syncMsg(GameDataKey.Dig_Data, compensation, isNothingGot);
  }
}
