import { gameUi } from '../../world/screens/game';
import { logIn } from '../data/fixture';
import { GComponent } from '../kit/GComponent';
import { UIPackage } from '../kit/UIPackage';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';
import { VornPark } from './VornPark';

/** For tests: the park of a player with this role data, on the game's own pages. */
export function openPark(roleData: Record<string, unknown> = {}): VornPark {
  logIn(roleData);
  Reflect.set(VornPark, '_instance', null);
  UIWrapperUtil.init();
  const { name, components } = gameUi;
  UIPackage.addFile({ name, components, clips: [], atlases: [], pictures: {} });
  return new VornPark(new GComponent());
}
