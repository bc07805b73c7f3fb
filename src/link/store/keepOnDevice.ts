import { Platform } from '../../platform/Platform';

/** Writes an entry of the device's store, and answers whether the host took it: a full one may refuse. */
export function keepOnDevice(key: string, value: unknown): boolean {
  try {
    Platform.inst.setLocalStorageAsync(key, value);
    return true;
  } catch (error) {
    console.error(`${key} is not kept on this device:`, error);
    return false;
  }
}
