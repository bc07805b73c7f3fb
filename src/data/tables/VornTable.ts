import type { Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { RpcServer } from '../records/RpcServer';
import { groupRows, keyRows, readRows } from './SheetRow';
import { holyType, VornBase } from './VornBase';

/** All vorns there can be. Its lists are shared: read them, change nothing. */
export class VornTable {
  readonly vornDic: FastDict<VornBase>;
  /** The rows of each species, in the order of the sheet. */
  readonly vornTypeDic: FastDict<VornBase[]>;
  /** By `sortNumber`, then by level. */
  readonly sortedVorns: VornBase[];
  /** Every species once, in the order of `sortedVorns`. */
  readonly sortedVornTypes: number[];

  constructor(sheet: Sheet, firstRow: number) {
    const rows = readRows(sheet, firstRow, VornBase);
    this.vornDic = keyRows(rows, 'id');
    this.vornTypeDic = groupRows(rows, 'type');
    this.sortedVorns = this.vornDic.values().sort((a, b) => a.sortNumber - b.sortNumber || a.level - b.level);
    this.sortedVornTypes = [...new Set(this.sortedVorns.map((row) => row.type))];
  }

  getVorn(id: number | string): VornBase | undefined {
    return this.vornDic.getValue(id);
  }

  getVornsByType(type: number): VornBase[] | undefined {
    return this.vornTypeDic.getValue(type);
  }

  /** 0 for an id that no vorn has. */
  getVornType(id: number | string): number {
    return this.getVorn(id)?.type ?? 0;
  }

  getVornLevel(id: number | string): number {
    return this.getVorn(id)?.level ?? 0;
  }

  /** What two of these merge into; 0 at the top of a species. */
  getMergeVornID(id: number): number {
    return this.getVorn(id + 1) ? id + 1 : 0;
  }

  getNameByType(type: number): string {
    return this.getVornsByType(type)?.[0].name ?? '';
  }

  getIconBytype(type: number): string {
    return this.getVornsByType(type)?.[0].icon ?? '';
  }

  /** The vorn whose skeleton the fossil belongs to. */
  getVornByFossilID(fossilID: number): VornBase | undefined {
    return this.vornTypeDic
      .values()
      .map(([first]) => first)
      .find((first) => first.parts.some(({ id }) => id === fossilID));
  }

  getLightenPopular(id: number | string): number {
    return this.getVorn(id)?.lightenPopularity ?? 0;
  }

  getMaxLvByType(type: number): number {
    return Math.max(0, ...(this.getVornsByType(type) ?? []).map((row) => row.level));
  }

  /** Whether the species is holy. */
  isSpecialVorn(type: number | null | undefined): boolean {
    return (type ?? 0) >= holyType;
  }

  /** For developers: one more of every vorn there is. */
  oneKeyLevelVorns(): void {
    for (const { id } of this.vornDic.values()) RpcServer.vornData.addVorn(id, 1);
  }
}
