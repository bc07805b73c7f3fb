import type { RedPacketCfg } from '../../../world/tables/types';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Promise5T3 } from '../../foundation/Promise5';
import { GameDataKey } from '../../foundation/storageKeys';
import { ttt } from '../../foundation/text';
import { BGAsk } from '../../link/BGAsk';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import { illustrationSlot } from '../../park/home/services';
import { Platform } from '../../platform/Platform';
import type { WebReqItem } from '../../platform/WebReqItem';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';

export type MoneyGear = RedPacketCfg['moneyGears'][number];

/** The server's own record of the player's tickets. */
const ticketRecord = 'WangZhuan';
/** What the server is asked to do with a packet. */
const packetRequest = { look: 0, take: 2 } as const;
/** What has become of a vorn's packet. Below 0 it is still open: the player has done his part, and the server has yet to pay. */
const PacketState = { earned: -1, taken: 1, abandoned: 2 } as const;

/**
 * Cash prizes: on the native shell, each vorn that comes into a habitat brings a packet of tickets, and tickets can be
 * withdrawn as money. The server counts the tickets; here is kept which packets are settled and which gears were used.
 */
export class RedPacketMgr extends EventDispatcher {
  private static _me: RedPacketMgr | null = null;

  /** Missing until the server has told it. */
  ticketNum: number | null | undefined = undefined;

  private _isOpen = false;
  private _canGetRedPacketIds: readonly number[] = [];

  static get me(): RedPacketMgr {
    RedPacketMgr._me ??= new RedPacketMgr();
    return RedPacketMgr._me;
  }

  /** Once, when the game starts. */
  init(): void {
    const stored: { LiQuanAll?: number } | undefined = StorageEntry.remote.getValue(ticketRecord);
    if (stored) this.ticketNum = stored.LiQuanAll;
    else this.getTicketNumFromServer();
    RpcServer.vornData.on(VornData.Event.NewVornExhibit, this, () => {
      if (this.open) this.refreshGetRedPacketIds();
    });
  }

  /** Whether this build has any. The shell tells its channel some time after the start, so that no may still become yes. */
  get open(): boolean {
    const { open } = Cfg.RedPacketCfg;
    this._isOpen ||= Platform.isNative && (Array.isArray(open) ? open.includes(Platform.channel) : open === true);
    return this._isOpen;
  }

  // Packets.

  /** The vorns whose packet waits. */
  get canGetRedPacketIds(): readonly number[] {
    return this._canGetRedPacketIds;
  }

  refreshGetRedPacketIds(): void {
    const owned = RpcServer.vornData.getOwnIdsInHabitat();
    this._canGetRedPacketIds = owned.filter((id) => !this.vornRedPacketIsGotOrAbandon(id));
    NotifyMgr.me.invalidNode(NotifyNodeID.vornIllustrationTag);
  }

  /** A vorn that is lit in the illustration book has none any more. */
  vornRedPacketIsGotOrAbandon(vornID: number): boolean {
    return (readCounts(GameDataKey.VornRedPacket)[vornID] ?? 0) > 0 || illustrationSlot.use.isLit(vornID);
  }

  /** Nobody has to watch a second video for it. */
  isVornRedPacketEarned(vornID: number): boolean {
    return readCounts(GameDataKey.VornRedPacket)[vornID] === PacketState.earned;
  }

  setVornRedPacketEarned(vornID: number): void {
    this._note(vornID, PacketState.earned);
  }

  setVornGotRedPacket(vornID: number): void {
    this._note(vornID, PacketState.taken);
  }

  setVornAbandonRedPacket(vornID: number): void {
    this._note(vornID, PacketState.abandoned);
  }

  private _note(vornID: number, state: number): void {
    const packets = readCounts(GameDataKey.VornRedPacket);
    StorageEntry.remote.setValue(GameDataKey.VornRedPacket, { ...packets, [vornID]: state });
    this.refreshGetRedPacketIds();
  }

  /** Answers all tickets of the player, those in the packet, and the vorn; nothing when the server refuses. */
  getVornRedpacketTicket(vornID: number): Promise5T3<number, number, number> {
    return this._askForTickets(vornID, packetRequest.look);
  }

  /** Takes the packet's tickets, which the player has earned by now. `failed` hears of a refusal. */
  claimVornRedpacket(vornID: number, failed: () => void): Promise5T3<number, number, number> {
    return this._askForTickets(vornID, packetRequest.take, failed);
  }

  private _askForTickets(vornID: number, Type: number, failed?: () => void): Promise5T3<number, number, number> {
    // The server decides by what it knows of the player.
    StorageEntry.remote._SaveData();
    return new Promise5T3((resolve) => {
      BGAsk.rpc(WebAPI.wangZhuan.getLiQuan, { VornID: vornID, Type }).then((item) => {
        if (item.success) {
          resolve(item.data.LiQuanAll, item.data.LiQuan, vornID);
          return;
        }
        tellRefusal(item);
        failed?.();
      });
    });
  }

  // Tickets and money.

  /** Calls back when the server has answered, and not at all when it hasn't. */
  getTicketNumFromServer(callback?: () => void): void {
    BGAsk.rpc(WebAPI.Userdata.Get, { Type: [ticketRecord] }).then((item) => {
      if (!item.success) {
        MessageTip.popLittleTip(ttt('网络不好没有获取到红包券信息'));
        return;
      }
      this.ticketNum = item.data?.[ticketRecord]?.LiQuanAll ?? 0;
      callback?.();
    });
  }

  /** What so many tickets are worth in yuan, in whole cents. */
  toRmb(tickets: number): number {
    return Math.floor((tickets * 100) / Cfg.RedPacketCfg.exchangeRate) / 100;
  }

  /** Whether the gear can be withdrawn once more. */
  getTimesUnderCeiling(gearID: number): boolean {
    const gear = Cfg.RedPacketCfg.moneyGears.find(({ id }) => id === gearID);
    if (!gear) return false;
    return gear.count === -1 || this.getRmbTimes(gearID) < gear.count;
  }

  getRmbTimes(gearID: number): number {
    return readCounts(GameDataKey.GetRmbTimes)[gearID] ?? 0;
  }

  setRmbGet(gearID: number): void {
    const times = readCounts(GameDataKey.GetRmbTimes);
    StorageEntry.remote.setValue(GameDataKey.GetRmbTimes, { ...times, [gearID]: this.getRmbTimes(gearID) + 1 });
    StorageEntry.remote._SaveData();
  }
}

function readCounts(key: string): Record<number, number | undefined> {
  return StorageEntry.remote.getValue(key, {});
}

function tellRefusal({ data, error }: WebReqItem): void {
  const code = data?.ErrCode;
  if (code) MessageTip.popLittleTip(ttt('{0} 无法获取红包券', code));
  else console.error('红包券', error);
}
