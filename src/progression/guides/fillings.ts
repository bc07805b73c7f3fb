import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import type { GuideProgress } from '../../park/services';
import type { Guides } from '../../ui/services';
import { GuideMgr } from './GuideMgr';
import { whereToBegin } from './whereToResume';

export const guides: Guides = {
  isGuiding: () => GuideMgr.me.isGuiding,
  checkIsGuiding: (name) => GuideMgr.me.checkIsGuiding(name),
  bindBtn: (id, target) => GuideMgr.me.bindBtn(id, target),
  unbindBtn: (id, target) => GuideMgr.me.unbindBtn(id, target),
};

export const guideProgress: GuideProgress = {
  checkGuideDone: (name) => {
    const { Dig, Active, Park } = Cfg.GuideName;
    // Who has skipped its guide still opens the park by hand, and is free to do it.
    if (name === Park) return Boolean(RpcServer.parkData.ticketLobby.endTime);
    // After the first dig, the park is locked only while this one really runs: it may have nothing to show.
    if (name === Active && GuideMgr.me.checkGuideDone(Dig)) return !GuideMgr.me.checkIsGuiding(Active);
    return GuideMgr.me.checkGuideDone(name);
  },
  startGuide: (name) => GuideMgr.me.startGuide(name, GuideMgr.me.isGuiding ? 0 : whereToBegin(name)),
  triggerNextGuide: (name, step) => GuideMgr.me.triggerNextGuide(name, step),
  guidingIdx: () => GuideMgr.me.guidingIdx,
};
