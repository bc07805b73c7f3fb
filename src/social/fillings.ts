/*
 * Connects the promotion and message managers to the interfaces that the digging code declares:
 * results reach it as plain booleans and callbacks. `ask` does not look at `askedToday` itself;
 * that is left to its caller.
 */
import type { Promotions, Subscriptions } from '../dig/services';
import { Cfg } from '../foundation/Cfg';
import { FreePromote, FreePromoteResult } from './promotions/FreePromote';
import { SubscribeMsgMgr } from './SubscribeMsgMgr';

export const promotions: Promotions = {
  nextIcon: (offer) => FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg[offer]),
  execute(offer, done) {
    FreePromote.me.execute(Cfg.FreePromoteCfg[offer]).then((result) => done(result === FreePromoteResult.Success));
  },
};

export const subscriptions: Subscriptions = {
  askedToday: () => SubscribeMsgMgr.me.todayHasPop,
  ask() {
    SubscribeMsgMgr.me.trySubScribe(Cfg.SubscribeMsgCfg.MsgArray);
    SubscribeMsgMgr.me.todayHasPop = true;
  },
};
