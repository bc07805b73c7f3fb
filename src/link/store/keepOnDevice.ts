import { Platform } from '../../platform/Platform';
import { DevicePen } from './DevicePen';

/** Writes an entry of the device's store, and answers whether it lies there: a full one may refuse, and a later game forbids it. */
export function keepOnDevice(key: string, value: unknown): boolean {
  if (!DevicePen.isOurs) return false;
  try {
    return Platform.inst.setLocalStorageAsync(key, value);
  } catch (error) {
    console.error(`${key} is not kept on this device:`, error);
    return false;
  }
}
