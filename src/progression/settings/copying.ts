import { PlatformType } from '../../platform/host';
import { Platform } from '../../platform/Platform';

const hosts: readonly number[] = [PlatformType.WX, PlatformType.QQPro, PlatformType.Native];

/** Whether the host puts texts on the clipboard for the game. */
export const canCopy = (): boolean => hosts.includes(Platform.type);
