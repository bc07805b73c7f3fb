import { vi } from 'vitest';
import { gameUi } from '../../world/screens/game';
import { logIn } from '../data/fixture';
import { loader } from '../engine/load/Loader';
import { stage } from '../engine/tree/Stage';
import { GameDataKey } from '../foundation/storageKeys';
import { GComponent } from '../kit/GComponent';
import { UIPackage } from '../kit/UIPackage';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';
import { VornPark } from './VornPark';

/**
 * For tests: the park of a player with this role data, on the game's own pages. Nothing of it is drawn, and without
 * `hasVisitors` nobody comes to see it.
 */
export function openPark(roleData: Record<string, unknown> = {}, hasVisitors = false): VornPark {
  VornPark.me?.scene.root.sprite.displayObject.removeSelf();
  Reflect.set(VornPark, '_instance', null);
  logIn({ [GameDataKey.CloseCustomerBorn]: !hasVisitors, ...roleData });
  vi.spyOn(loader, 'load').mockImplementation(() => {});
  UIWrapperUtil.init();
  const { name, components } = gameUi;
  UIPackage.addFile({ name, components, clips: [], atlases: [], pictures: {} });
  const root = new GComponent();
  root.setSize(stage.width, stage.height);
  stage.addChild(root.displayObject);
  return new VornPark(root);
}
