import { Rpc, type RpcProxy } from '../../foundation/ferrun/Apc';
import type { Operation } from './operations';

/** Answers the remote operations of the records on this device; none is ever sent. */
export class SimuRpcProxy implements RpcProxy {
  process(_operation: Operation, _pars: unknown, callback: (...results: unknown[]) => void): void {
    const detail = { content: undefined, result: Rpc.Result.Success };
    callback(detail.content, true, detail);
  }
}
