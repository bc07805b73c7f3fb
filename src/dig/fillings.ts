import type { CollectionBuffs, DigDraws } from '../data/services';
import type { IllustrationBook } from '../park/home/services';
import type { VornSources } from '../park/vornSources';
import { DlgMgr } from '../ui/DlgMgr';
import { CollectionMgr } from './CollectionMgr';
import { DigFragmentMgr } from './DigFragmentMgr';
import { LedgeChooseDlg } from './levels/LedgeChooseDlg';
import { VornChooseMgr } from './VornChooseMgr';

// What digging brings to the others.

export const digDraws: DigDraws = {
  randomFossilByScene: (level) => DigFragmentMgr.me.randomFossilByScene(level),
  randomCollects: (level) => DigFragmentMgr.me.randomCollects(level),
  randomLimitItem: (level) => DigFragmentMgr.me.randomLimitItem(level),
  randomFakeNum: (level) => DigFragmentMgr.me.randomFakeNum(level),
  randomItem: (level, others) => DigFragmentMgr.me.randomItem(level, others),
  getFragment: (place) => DigFragmentMgr.me.getFragment(place),
};

export const collectionBuffs: CollectionBuffs = {
  getBuffByType: (kind) => CollectionMgr.me.getBuffByType(kind),
};

export const illustrationBook: IllustrationBook = {
  isLit: (vornID) => Boolean(VornChooseMgr.me.vornLightened(vornID)),
  onLighten: (caller, listener) => void VornChooseMgr.me.on(VornChooseMgr.Event.NewVornLighten, caller, listener),
};

export const vornSources: Partial<VornSources> = {
  showDigLevel(level, opened) {
    DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => {
      dlg.setShow(level);
      opened();
    });
  },
};
