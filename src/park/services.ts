import type { FunctionEntry, ItemCount } from '../../world/tables/types';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { Slot } from '../foundation/Slot';
import type { GObject } from '../kit/GObject';
import type { SceneNode } from '../scene/SceneNode';

/** How far the player has been led through the park. */
export interface GuideProgress {
  checkGuideDone(name: string): boolean;
  startGuide(name: string): void;
  /** Leads on, if that guide waits at that step. */
  triggerNextGuide(name: string, step: number): void;
  /** The step at which the running guide is. */
  guidingIdx(): number;
}

/** Who was never led has seen everything; only the park still has to be opened by hand. */
export const guideProgressSlot = new Slot<GuideProgress>('guide progress', {
  checkGuideDone: (name) => name !== Cfg.GuideName.Park || Boolean(RpcServer.parkData.ticketLobby.endTime),
  startGuide: () => {},
  triggerNextGuide: () => {},
  guidingIdx: () => -1,
});

/** What the park level has opened. */
export interface Functions {
  isFuncOpen(entry: FunctionEntry): boolean;
  /** Opens it ahead of its park level. */
  unlockFunc(entry: FunctionEntry): void;
}

export const functionSlot = new Slot<Functions>('functions', { isFuncOpen: () => false, unlockFunc: () => {} });

/** Everybody who comes to see the park; the rest of it is their own affair. */
export interface Visitors {
  /** Once, when the roads lie: whoever would be in the park by now is there. */
  moveIn(): void;
}

export const visitorSlot = new Slot<{ create(): Visitors }>('visitors', { create: () => ({ moveIn: () => {} }) });

/** Something that has happened in the park by chance, and what its solution pays. */
export interface RandomEvent {
  id: number;
  rewardID: number;
  rewardNum: number;
  title: string;
  /** "{0}" stands for the part of the park where it happens. */
  content: string;
  contentSave: string;
}

/** A child that has lost its parents in a habitat; it has a place once somebody has seen it there. */
export interface CryingChild {
  habitatID: number;
  x?: number;
  y?: number;
}

export interface RandomEvents {
  /** Those that wait for the player, the oldest first. */
  randomEvents(): readonly RandomEvent[];
  /** Calls whenever one has come or gone. */
  onChange(caller: unknown, listener: () => void): void;
  /** Tells what has happened, and what there is to earn. */
  explain(event: RandomEvent, content: string): void;
  /** When the event that wants to be shared is over, in seconds of the game clock; null while there is none. */
  shareDeadTime(): number | null;
  /** Offers its reward for a share; `done` hears whether it was shared. */
  offerForShare(event: RandomEvent, done: (shared: boolean) => void): void;
  completeShareEvent(): void;
  /** Shows the event's reward, and grants it when that is closed; then it calls back. */
  showReward(event: RandomEvent, closed: () => void): void;
  /** The habitat into which a vorn has strayed. */
  strayHabitat(): number | null;
  /** A vorn that had strayed into this habitat goes home. */
  saveErrorVorn(vornID: number, habitatID: number, vorn: GObject): void;
  cryingChild(): CryingChild | null;
  /** Remembers where it stands. */
  placeCryingChild(child: CryingChild): void;
  /** Makes it appear on that node. */
  showCryingChild(node: SceneNode): void;
  /** It has found its parents. */
  saveCryingChild(): void;
  /**
   * Offers what a visitor has brought for a video or a share; `done` hears whether it was paid. Texts and the way to get it are
   * the usual ones, if not given; `freePromote` names an entry of `FreePromoteCfg`.
   */
  offerReward(
    reward: ItemCount,
    done: (isPaid: boolean) => void,
    tips?: { title: string; content: string },
    freePromote?: string,
  ): void;
  /** One of today's diamonds is given away. */
  countDiamondVisitor(): void;
  /** The same for the item at that place of `itemCustomerCfgs`. */
  countItemVisitor(index: number): void;
}

export const randomEventSlot = new Slot<RandomEvents>('random events', {
  randomEvents: () => [],
  onChange: () => {},
  shareDeadTime: () => null,
  strayHabitat: () => null,
  cryingChild: () => null,
  showCryingChild: () => {},
});
