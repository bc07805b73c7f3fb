import { RpcServer } from '../../data/records/RpcServer';
import type { _VornSpeci } from '../../data/records/VornSpeci';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import { Building } from '../Building';

/** The home of one species. */
export class Habitat extends Building {
  private _speci!: _VornSpeci;

  protected override onInit(): void {
    this._speci = RpcServer.vornData.getVornSpeciByBuilding(this.index)!;
  }

  get level(): number {
    return this.data.level ?? 1;
  }

  get vornSpeci(): _VornSpeci {
    return this._speci;
  }

  get totalCapacity(): number {
    const { habitatTable } = TableServer;
    const next = this.data.hasAdvance ? habitatTable.getHabitatCfgByLevel(this.level + 1) : undefined;
    return (next ?? habitatTable.getHabitatCfgByLevel(this.level)!).maxVorn;
  }

  get vornNum(): number {
    return RpcServer.vornData.getVornNum(VornWhere.Habitat, this._speci.type);
  }

  get freeCapacity(): number {
    return Math.max(0, this.totalCapacity - this.vornNum);
  }
}
