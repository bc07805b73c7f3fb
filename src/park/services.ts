import type { FunctionEntry } from '../../world/tables/types';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { Slot } from '../foundation/Slot';
import { ttt } from '../foundation/text';
import { MessageTip } from '../ui/dialogs/MessageTip';
import type { GateScene } from './GateScene';
import type { StoreScene } from './StoreScene';

/** How far the player has been led through the park. */
export interface GuideProgress {
  checkGuideDone(name: string): boolean;
  startGuide(name: string): void;
  /** Leads on, if that guide waits at that step. */
  triggerNextGuide(name: string, step: number): void;
}

/** Who was never led has seen everything; only the park still has to be opened by hand. */
export const guideProgressSlot = new Slot<GuideProgress>('guide progress', {
  checkGuideDone: (name) => name !== Cfg.GuideName.Park || Boolean(RpcServer.parkData.ticketLobby.endTime),
  startGuide: () => {},
  triggerNextGuide: () => {},
});

/** What the park level has opened. */
export interface Functions {
  isFuncOpen(entry: FunctionEntry): boolean;
}

export const functionSlot = new Slot<Functions>('functions', { isFuncOpen: () => false });

/** Switches of the developer tools. */
export interface DeveloperFlags {
  /** Until the game ends; the default where nobody has set it. */
  getTempFlag<T>(name: string, unset: T): T | boolean;
  /** Kept on the device. */
  getLocalFlag<T>(name: string, unset: T): T | boolean;
}

export const developerFlagSlot = new Slot<DeveloperFlags>('developer flags', {
  getTempFlag: (_, unset) => unset,
  getLocalFlag: (_, unset) => unset,
});

/** Those who come to see the park. */
export interface Visitors {
  /** Once, when the pages stand. */
  moveIn(): void;
}

export const visitorSlot = new Slot<Visitors>('visitors', { moveIn: () => {} });

/** The screens behind the buildings. */
export interface BuildingScreens {
  /** Lets the player open the park for the first time. */
  openPark(): void;
  showLobby(gate: GateScene): void;
  showStore(index: number, store: StoreScene): void;
}

export const tellClosed = () => MessageTip.popInfoTip(ttt('即将开放，敬请期待'));

export const buildingScreenSlot = new Slot<BuildingScreens>('building screens', {
  openPark: tellClosed,
  showLobby: tellClosed,
  showStore: tellClosed,
});
