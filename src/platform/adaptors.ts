import { PlatformType } from './host';
import { nativePlatform } from './native/nativePlatform';
import type { Adaptors } from './Platform';
import { qqproPlatform } from './qq/qqproPlatform';
import { ttPlatform } from './toutiao/ttPlatform';
import { wxPlatform } from './wechat/wxPlatform';

/** Every host that isn't served like a browser. */
export const adaptors: Adaptors = {
  [PlatformType.WX]: wxPlatform,
  [PlatformType.QQPro]: qqproPlatform,
  [PlatformType.TT]: ttPlatform,
  [PlatformType.Native]: nativePlatform,
};
