import { vi } from 'vitest';
import { gameUi } from '../../world/screens/game';
import { logIn } from '../data/fixture';
import { loader } from '../engine/load/Loader';
import { GameDataKey } from '../foundation/storageKeys';
import { UIPackage } from '../kit/UIPackage';
import { DlgLayer } from '../ui/DlgLayer';
import { DlgMgr } from '../ui/DlgMgr';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';
import { VornPark } from './VornPark';

/**
 * For tests: the park of a player with this role data, on the game's own pages. Nothing of it is drawn, and without
 * `hasVisitors` nobody comes to see it.
 */
export function openPark(roleData: Record<string, unknown> = {}, hasVisitors = false): VornPark {
  logIn({ [GameDataKey.CloseCustomerBorn]: !hasVisitors, ...roleData });
  vi.spyOn(loader, 'load').mockImplementation(() => {});
  UIWrapperUtil.init();
  const { name, components } = gameUi;
  UIPackage.addFile({ name, components, clips: [], atlases: [], pictures: {} });
  DlgMgr.init();
  return new VornPark(DlgMgr.getLayerRoot(DlgLayer.Scene));
}
