/*
 * Hands dig features to code that knows only their interfaces. The managers are looked up through
 * `me` at each call, not when these objects are built.
 */
import type { CollectionBuffs } from '../data/services';
import type { IllustrationBook } from '../park/home/services';
import type { VornSources } from '../park/vornSources';
import { DlgMgr } from '../ui/DlgMgr';
import { CollectionMgr } from './CollectionMgr';
import { LedgeChooseDlg } from './levels/LedgeChooseDlg';
import { VornChooseMgr } from './VornChooseMgr';

// What digging brings to the others.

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
      // The list is built before `opened` runs, so the caller can count on the boards being there.
      dlg.setShow(level);
      opened();
    });
  },
};
