import { DeviceStore, deviceStore } from '../../engine/host/storage';

/** A part of this device's store, for a host that doesn't share its own with the browser. */
export function shelf(name: string): DeviceStore {
  const whole = deviceStore.backing as Storage | null;
  const prefix = `${name}/`;
  const part = whole && {
    getItem: (key: string) => whole.getItem(prefix + key),
    setItem: (key: string, text: string) => whole.setItem(prefix + key, text),
    removeItem: (key: string) => whole.removeItem(prefix + key),
    clear: () => {
      for (const key of Object.keys(whole)) if (key.startsWith(prefix)) whole.removeItem(key);
    },
  };
  return new DeviceStore(() => part);
}
