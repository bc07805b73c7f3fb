import type { Promotions } from '../dig/services';
import { Cfg } from '../foundation/Cfg';
import { FreePromote, FreePromoteResult } from './promotions/FreePromote';

export const promotions: Promotions = {
  nextIcon: (offer) => FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg[offer]),
  execute(offer, done) {
    FreePromote.me.execute(Cfg.FreePromoteCfg[offer]).then((result) => done(result === FreePromoteResult.Success));
  },
};
