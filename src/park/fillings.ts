import type { Park } from '../data/services';
import type { Crowd } from '../walkers/services';
import { ParkVisibleController } from './ParkVisibleController';
import type { Store } from './Store';
import { VornPark } from './VornPark';

// What the park brings to the floors below.

export const park: Park = {
  getStoreCapacity(index) {
    const store = VornPark.me.getBuilding(index) as Store;
    return store.getLevelCoinSize(store.level);
  },
};

export const crowd: Crowd = { isShown: () => ParkVisibleController.CustomerVornVis };
