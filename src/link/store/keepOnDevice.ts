import { Platform } from '../../platform/Platform';
import { DevicePen } from './DevicePen';

/** Writes an entry of the device's store, and tells whether it lies there: a full one may refuse, and a later game forbids it. */
export function keepOnDevice(key: string, value: unknown, done: (isKept: boolean) => void): void {
  if (DevicePen.isOurs) Platform.inst.setLocalStorageAsync(key, value, done);
  else done(false);
}
