import { TimeUtil } from '../../foundation/TimeUtil';
import { BuildingType } from '../kinds';
import { type BuildingData, buildingsForm } from './buildings';
import { RpcDataBase } from './RpcDataBase';
import type { Form } from './salvage';

/** Adds the next buildings of the park's layout to the list, up to and past the new one. */
export type UnlockBuildings = (buildings: BuildingData[], next: BuildingData) => void;

/** The buildings of the park, in the order in which they were unlocked. */
export class ParkData extends RpcDataBase {
  static readonly Key = { Building: 'Building', HabitatUpgradeTimes: 'HabitatUpgradeTimes' } as const;

  static readonly sceneMsg = {
    getTicketLobbyMoney: 'getTicketLobbyMoney',
    getStoreMoney: 'getStoreMoney',
  } as const;

  static readonly Event = {
    /** Gate and stores count their coins. */
    IncomeAdd: 'IncomAdd',
    /** Habitats count theirs. */
    HabitatIncomeAdd: 'IncomeAdd',
    IncomeGet: 'IncomGet',
    BuildingLevelup: 'building_levelup',
    BuildingUnlocked: 'building_unlocked',
    HabitatUpgrade: 'HabitatUpgrade',
  } as const;

  /** The list that the record itself holds; its entries change in place. */
  private _buildings: BuildingData[] = [];
  private _unlockBuilding: UnlockBuildings | null = null;

  get buildingNum(): number {
    return this._buildings.length;
  }

  get buildingDatas(): BuildingData[] {
    return this._buildings;
  }

  getBuildingData(index: number): BuildingData | undefined {
    return this._buildings[index];
  }

  /** The park says how its layout goes on. */
  _internal_setUnlock(unlock: UnlockBuildings, thisObj: unknown): void {
    this._unlockBuilding = unlock.bind(thisObj);
  }

  _internal_unlockNextSeqBuildings(next: BuildingData): void {
    this._unlockBuilding?.(this._buildings, next);
  }

  /** Stores the buildings after a change in place. */
  _internal_syncBuildingData(): void {
    this.setValue(ParkData.Key.Building, this._buildings);
  }

  protected override _forms(): Record<string, Form> {
    return { [ParkData.Key.Building]: buildingsForm };
  }

  protected override onSync(): void {
    this._buildings = this.getValue(ParkData.Key.Building, []);
    if (this._buildings.length) return;
    const gate = { type: BuildingType.gate, level: 1, income: 0, lastAddTime: TimeUtil.nowTime, hasAdvance: false };
    this._buildings.push(gate);
  }
}
