import { FreeList } from '../../foundation/ferrun/FreeList';
import { TableServer } from '../tables/TableServer';
import { choiceForm, type Form, listForm, recordForm, wholeForm } from './salvage';

/** Where vorns are. Questions take a mask of places; 0 and nothing mean everywhere. */
export const VornWhere = {
  /** In the egg box of a species that isn't unlocked yet. */
  Box: 1,
  Habitat: 2,
  /** Kept where the habitat has no room for them. */
  Nest: 4,
  All: 65535,
} as const;

/** All vorns of one id at one place, as they are saved. */
export interface VornUnit {
  id: number;
  num: number;
  where: number;
}

/** A species as it is saved, in the entry of its habitat. */
export interface VornSpeciData {
  /** Position of the habitat in the park. */
  building?: number;
  type: number;
  vorns: VornUnit[];
}

/** More of one kind than anybody can own; screens make an object of each. */
const mostUnits = 100_000;

const place = choiceForm(VornWhere.Box, VornWhere.Habitat, VornWhere.Nest);
const unit = recordForm({ id: wholeForm(), num: wholeForm(1, mostUnits), where: place });

/** A saved species that the tables know. Vorns of others don't belong into it; where its own number is damaged, they tell it. */
export const speciForm: Form = (value, where, aside) => {
  const { vornTable } = TableServer;
  const species = recordForm({})(value, where, aside) as VornSpeciData | undefined;
  if (!species) return undefined;
  const vorns = (listForm(unit)(species.vorns, `${where}.vorns`, aside) ?? []) as VornUnit[];
  const types = vorns.map(({ id }) => vornTable.getVornType(id));
  const saved = wholeForm(1)(species.type, where, aside) as number | undefined;
  const type = saved && types.includes(saved) ? saved : (types.find(Boolean) ?? saved);
  if (!type || !vornTable.getVornsByType(type)) return undefined;
  const isOwn: Form = (entry) => (vornTable.getVornType((entry as VornUnit).id) === type ? entry : undefined);
  return Object.assign(species, { type, vorns: listForm(isOwn)(vorns, `${where}.vorns`, aside) });
};

/** One species that the player owns. It works on the saved object itself, which lies in the park's list of buildings. */
export class _VornSpeci {
  private readonly _vorns: FreeList<VornUnit>;

  constructor(readonly vo: VornSpeciData) {
    this._vorns = new FreeList(vo.vorns);
  }

  get type(): number {
    return this.vo.type;
  }

  get building(): number {
    return this.vo.building ?? -1;
  }

  get recordNum(): number {
    return this._vorns.length;
  }

  getRecord(index: number): VornUnit | undefined {
    return this._vorns.at(index);
  }

  removeRecord(index: number): VornUnit | undefined {
    return this._vorns.removeAt(index);
  }

  addRecord(unit: VornUnit): void {
    this._vorns.push(unit);
  }

  getVornIndex(vornID?: number, where?: number): number {
    return this._vorns.indexIf((unit) => isMatch(unit, vornID, where));
  }

  getVorn(vornID?: number, where?: number): VornUnit | undefined {
    return this.getRecord(this.getVornIndex(vornID, where));
  }

  hasVorn(vornID?: number, where?: number): boolean {
    return this.getVornIndex(vornID, where) >= 0;
  }

  getVornNum(vornID?: number, where?: number): number {
    return this._matching(vornID, where).reduce((sum, { num }) => sum + num, 0);
  }

  /** One entry for each single vorn. */
  getVornsByID(vornID?: number, where?: number): { id: number; where: number }[] {
    return this._matching(vornID, where).flatMap((unit) =>
      Array.from({ length: unit.num }, () => ({ id: unit.id, where: unit.where })),
    );
  }

  /** Vorns may come and go meanwhile; a call that answers false ends the walk, and the answer is false. */
  traverse(callback: (unit: VornUnit) => unknown, thisObj?: unknown, where?: number, vornID?: number): boolean {
    return this._vorns.foreach_safe((unit) => !isMatch(unit, vornID, where) || callback.call(thisObj, unit));
  }

  private _matching(vornID?: number, where?: number): VornUnit[] {
    return this.vo.vorns.filter((unit) => isMatch(unit, vornID, where));
  }
}

function isMatch(unit: VornUnit, vornID?: number, where?: number): boolean {
  return (!vornID || unit.id === vornID) && (!where || (unit.where & where) !== 0);
}
