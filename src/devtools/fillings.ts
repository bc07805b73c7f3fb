import type { DeveloperFlags } from '../park/services';
import { GMUtil } from './GMUtil';

export const developerFlags: DeveloperFlags = {
  getTempFlag: (name, unset) => GMUtil.me.getTempFlag(name, unset),
  getLocalFlag: (name, unset) => GMUtil.me.getLocalFlag(name, unset),
  onChange: (caller, listener) => void GMUtil.me.on(GMUtil.Event.Flag, caller, listener),
};
