import { AppSetting } from '../foundation/AppSetting';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { Promise5T } from '../foundation/Promise5';
import { SysDataKey } from '../foundation/storageKeys';
import { BGAsk } from '../link/BGAsk';
import { StorageEntry } from '../link/store/StorageEntry';
import { WebAPI } from '../link/WebAPI';
import type { WebReqItem } from '../platform/WebReqItem';

/** The wallet as the server keeps it. */
interface WalletRecord {
  Rmb?: number;
  RmbTimed?: number;
  Vouchers?: unknown[];
  RedPacket?: number;
}

/** Which part of the wallet a refresh is about. */
const _FillType = { all: 0, cash: 1, timedCash: 2, vouchers: 3, redpacket: 4 } as const;
type _FillType = (typeof _FillType)[keyof typeof _FillType];

/** Mirrors the player's wallet, which is the server's: here it only changes by what the server tells. */
export class Wallet extends EventDispatcher {
  static readonly Event_CashChanged = 'CashChanged';
  static readonly Event_TimedCashChanged = 'TimedCashChanged';
  static readonly Event_VouchersChanged = 'VouchersChanged';
  static readonly Event_RedPacketChanged = 'RedPacketChanged';

  private static _me: Wallet | null = null;

  private _cash = 0;
  private _timedCash = 0;
  private _vouchers: readonly unknown[] | undefined;
  private _redPacket: number | undefined = 0;

  private constructor() {
    super();
    this._fill(StorageEntry.remote.getValue(SysDataKey.Wallet));
  }

  static get me(): Wallet {
    Wallet._me ??= new Wallet();
    return Wallet._me;
  }

  get cash(): number {
    return this._cash;
  }

  /** Only good for a limited time. */
  get timedCash(): number {
    return this._timedCash;
  }

  get vouchers(): readonly unknown[] | undefined {
    return this._vouchers;
  }

  get redPacket(): number | undefined {
    return this._redPacket;
  }

  // Without an answer of the server, none of these calls back.

  syncCash(): Promise5T<number> {
    return new Promise5T((resolve) => this._refresh(_FillType.cash, () => resolve(this._cash)));
  }

  syncTimedCash(): Promise5T<number> {
    return new Promise5T((resolve) => this._refresh(_FillType.timedCash, () => resolve(this._timedCash)));
  }

  syncVouchers(): Promise5T<readonly unknown[] | undefined> {
    return new Promise5T((resolve) => this._refresh(_FillType.vouchers, () => resolve(this._vouchers)));
  }

  syncAll(): Promise5T<void> {
    return new Promise5T((resolve) => this._refresh(_FillType.all, resolve));
  }

  /** Asks for a random gift of cash, and answers whatever comes of that. */
  randCash(params: Record<string, unknown>): Promise5T<WebReqItem> {
    this.syncCash();
    return BGAsk.rpc(WebAPI.Wallet.Cash.Rand, params);
  }

  /** For developers: sets the cash. */
  addCash(num: number): void {
    if (!AppSetting.isTest) return;
    BGAsk.rpc(WebAPI.Wallet.Cash.Set, { Rmb: num }).then(({ success, data }) => {
      if (data?.ErrCode) console.log(data.ErrCode);
      else if (success) this.syncCash();
    });
  }

  private _refresh(kind: _FillType, done: () => void): void {
    BGAsk.rpc(WebAPI.Userdata.Get, { Type: [SysDataKey.Wallet] }).then(({ success, data }) => {
      if (!success) {
        console.log('获取钱包数据失败');
        return;
      }
      if (data) this._fill(data[SysDataKey.Wallet], kind);
      done();
    });
  }

  private _fill(record?: WalletRecord | null, kind: _FillType = _FillType.all): void {
    const { Rmb, RmbTimed, Vouchers, RedPacket } = record ?? {};
    const isAbout = (one: _FillType) => kind === _FillType.all || kind === one;
    this._redPacket = RedPacket;
    console.log('>>> ', Rmb);
    if (isAbout(_FillType.cash)) {
      this._cash = Rmb ?? 0;
      this.event(Wallet.Event_CashChanged);
    }
    if (isAbout(_FillType.timedCash)) {
      this._timedCash = RmbTimed ?? 0;
      this.event(Wallet.Event_TimedCashChanged);
    }
    if (isAbout(_FillType.vouchers)) {
      this._vouchers = Vouchers;
      this.event(Wallet.Event_VouchersChanged);
    }
    if (isAbout(_FillType.redpacket)) this.event(Wallet.Event_RedPacketChanged);
  }
}
