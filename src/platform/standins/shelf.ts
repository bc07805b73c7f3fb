import { DeviceStore, deviceStore } from '../../engine/host/storage';

/** A part of this device's store, for a host that doesn't share its own with the browser. */
export function shelf(name: string): DeviceStore {
  const own = new DeviceStore();
  const whole = deviceStore.backing as Storage | null;
  const prefix = `${name}/`;
  own.backing = whole && {
    getItem: (key) => whole.getItem(prefix + key),
    setItem: (key, text) => whole.setItem(prefix + key, text),
    removeItem: (key) => whole.removeItem(prefix + key),
    clear: () => {
      for (const key of Object.keys(whole)) if (key.startsWith(prefix)) whole.removeItem(key);
    },
  };
  return own;
}
