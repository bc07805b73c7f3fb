import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import type { GuideProgress } from '../../park/services';
import type { Guides } from '../../ui/services';
import { GuideMgr } from './GuideMgr';

export const guides: Guides = {
  isGuiding: () => GuideMgr.me.isGuiding,
  checkIsGuiding: (name) => GuideMgr.me.checkIsGuiding(name),
  bindBtn: (id, target) => GuideMgr.me.bindBtn(id, target),
  unbindBtn: (id, target) => GuideMgr.me.unbindBtn(id, target),
};

export const guideProgress: GuideProgress = {
  // Also who has skipped its guide opens the park by hand.
  checkGuideDone: (name) =>
    name === Cfg.GuideName.Park ? Boolean(RpcServer.parkData.ticketLobby.endTime) : GuideMgr.me.checkGuideDone(name),
  startGuide: (name) => GuideMgr.me.startGuide(name),
  triggerNextGuide: (name, step) => GuideMgr.me.triggerNextGuide(name, step),
  guidingIdx: () => GuideMgr.me.guidingIdx,
};
