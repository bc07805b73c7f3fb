import type { FlyConfig } from '../../../world/tables/types';
import type { Point } from '../../foundation/geometry';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** What flies: an item of the bag, or a bare picture. */
export const FlyItemType = { item: 0, popularIcon: 1 } as const;
export type FlyItemType = (typeof FlyItemType)[keyof typeof FlyItemType];

/** Where a flight begins: a point in the money bar's own coordinates (`globalToLocal`), or an object, from whose middle it goes. */
export type FlyFrom = GObject | { x: number; y: number };
type FlyTo = { x: number; y: number } | null;
type FlyEnded = ((playID: number) => void) | null;

/**
 * Rewards that fly to the money bar as a swarm of icons. Unless it is only shown, an item is credited by its flight, once, when
 * the last icon has landed; nobody puts it into the bag before. All flights answer their play id.
 */
export declare class ItemFly extends UIWrapperBase {
  static flyCoin(
    num: number,
    from: FlyFrom,
    to?: FlyTo,
    showOnly?: boolean,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number;
  static flyDiamond(
    num: number,
    from: FlyFrom,
    to?: FlyTo,
    showOnly?: boolean,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number;
  static flyPopularIcon(num: number, from: FlyFrom, to?: FlyTo, callback?: FlyEnded, flyCfg?: FlyConfig | null): number;
  static flyLevelIcon(num: number, from: FlyFrom, to?: FlyTo, callback?: FlyEnded, flyCfg?: FlyConfig | null): number;
  /** `idOrUrl` is an item's id, or the picture's address; both points are in the parent's own coordinates. */
  static createFly(
    flyItemType: FlyItemType,
    parent: GComponent | null,
    idOrUrl: number | string,
    num: number,
    from: { x: number; y: number },
    to?: FlyTo,
    showOnly?: boolean,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number;
  /** Throws coins out of the bar, all over the target. It never credits. */
  static createThrowCoin(
    num: number,
    target: GObject,
    from?: FlyTo,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number;
  /** Ends a flight now, with its credit. Answers 0. */
  static destroy(playID: number, needCallback?: boolean): 0;
  /** Whether that flight is still under way. */
  static isFlying(playID: number): boolean;
  /** How many icons fly for that amount. */
  static getFlyNum(itemID: number | null, num: number): number;
  /** Credits what flights of an earlier run have left behind. */
  static getMissingItem(): void;
  /** From the stage to the money bar's own coordinates. */
  static globalToLocal(point: { x: number; y: number }): Point;
}
