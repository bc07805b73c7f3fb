/*
 * Offers RedPacketMgr to the home park as its RedPackets service; the getters ask the manager at
 * every reading, so values stay current.
 */
import type { RedPackets } from '../../park/home/services';
import { RedPacketMgr } from './RedPacketMgr';

export const redPackets: RedPackets = {
  get open() {
    return RedPacketMgr.me.open;
  },
  get ticketNum() {
    return RedPacketMgr.me.ticketNum;
  },
  get canGetRedPacketIds() {
    return RedPacketMgr.me.canGetRedPacketIds;
  },
  getTicketNumFromServer: (callback) => RedPacketMgr.me.getTicketNumFromServer(callback),
};
