import { Slot } from '../foundation/Slot';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import type { CollectionBuffType } from './tables/CollectionTable';

/** What lies under the ground: the fragment manager draws each dig from its level's pools. */
export interface DigDraws {
  /** The fossils of the next dig, one to three; nothing where nothing can be dug. */
  randomFossilByScene(level: number): number[] | null;
  randomCollects(level: number): number[];
  randomLimitItem(level: number): number | null | undefined;
  randomFakeNum(level: number): number;
  /** The ordinary goods; `others` is how many other objects lie there already. */
  randomItem(level: number, others: number): { money: number; diamond: number; hireTicket: number; other: number[] };
  /** Takes the fossil at this place of the last draw out of its pool; answers the pool's map of fossils got. */
  getFragment(place: number): object | null | undefined;
}

export const digDrawsSlot = new Slot<DigDraws>('dig draws', {
  randomFossilByScene: () => null,
  getFragment: () => null,
});

/** What the collectibles make better. */
export interface CollectionBuffs {
  /** The share by which that kind is raised or lowered; 0.25 is a quarter. */
  getBuffByType(kind: CollectionBuffType): number;
}

export const collectionBuffSlot = new Slot<CollectionBuffs>('collection buffs', { getBuffByType: () => 0 });

/** The rules of fights, as the tables need them. */
export interface FightRules {
  calculateFight(
    hp: number,
    attack: number,
    critRate: number,
    critHurt: number,
    dodge: number,
    defend: number,
    hitBack: number,
    extraHurt: number,
    skillRate: number,
    skillExtraHurt: number,
    factor: number,
  ): number;
}

export const fightSlot = new Slot<FightRules>('fight rules', { calculateFight: () => 0 });

/** The park targets: how many the player has claimed is the park level. */
export interface ParkTargets {
  parkLevel(): number;
  /** Calls each time the park level rises. */
  onLevelUp(caller: unknown, listener: () => void): void;
}

export const parkTargetSlot = new Slot<ParkTargets>('park targets', {
  parkLevel: () => StorageEntry.remote.getValue(GameDataKey.ParkTargetComplete, []).length,
  onLevelUp: () => {},
});

/** The buildings as they stand in the park. */
export interface Park {
  /** How many coins the store with this place in the park holds. */
  getStoreCapacity(index: number): number;
}

/** Without defaults: a store that holds nothing would always count as full. */
export const parkSlot = new Slot<Park>('park');

/** Who helps a player that can't pay. */
export interface Shop {
  /** Offers more of the item, if the shop has it. */
  needItem(id: number): void;
}

export const shopSlot = new Slot<Shop>('shop', { needItem: () => {} });
