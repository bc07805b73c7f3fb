import type { BuildingData } from '../data/records/buildings';
import { Cfg } from '../foundation/Cfg';
import type { GObject } from '../kit/GObject';
import { ItemFly } from './home/ItemFly';

/** From when on the coins of a building are still to be counted. Where the clock was set back, that is now. */
export function countedUntil(building: BuildingData, now: number): number {
  const { lastAddTime } = building;
  if (lastAddTime !== undefined && lastAddTime <= now) return lastAddTime;
  building.lastAddTime = now;
  return now;
}

/** Coins on their way from a building to the money bar. While they fly, no others set out. */
export class CoinFlight {
  private _playID = 0;

  get isUnderWay(): boolean {
    return ItemFly.isFlying(this._playID);
  }

  /** The building keeps its coins until they have `landed`; then it pays out all that it holds. */
  start(coins: number, from: GObject, landed: () => void): void {
    this._playID = ItemFly.flyCoin(coins, from, null, landed, Cfg.ItemFlyCfg.Fly.effect1);
  }
}
