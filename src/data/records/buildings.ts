import { Cfg } from '../../foundation/Cfg';
import { isArray } from '../../foundation/values';
import { BuildingType } from '../kinds';
import { choiceForm, type Form, flagForm, numberForm, recordForm, wholeForm } from './salvage';
import { speciForm, type VornSpeciData } from './VornSpeci';

/** One building of the park, as it is saved. Times are seconds of game time. */
export interface BuildingData {
  type: BuildingType;
  /** From 1. */
  level?: number;
  /** Coins that wait there. */
  income?: number;
  /** The gate earns until then; absent while it has never been opened. */
  endTime?: number;
  /** From when on coins are still to be counted. */
  lastAddTime?: number;
  /** The advance of a habitat has been paid, the level that follows has not. */
  hasAdvance?: boolean;
  /** Who lives in the habitat. */
  vorn?: VornSpeciData;
}

const buildingForm = (): Form =>
  recordForm(
    { type: choiceForm(BuildingType.gate, BuildingType.habitat, BuildingType.store) },
    {
      level: wholeForm(1),
      income: numberForm(0),
      endTime: numberForm(),
      lastAddTime: numberForm(),
      hasAdvance: flagForm,
      vorn: speciForm,
    },
  );

/** The highest level that the tables know, for the n-th building of its type. */
function topLevel(type: BuildingType, n: number): number {
  if (type === BuildingType.gate) return Cfg.TicketLobbyUpdateCfg.update.length;
  if (type === BuildingType.store) return Cfg.StoreUpdateCfg[`update${n}`]?.length ?? 1;
  return Cfg.Tables.habitat.length - 1;
}

/** A building's position is its place in the park for ever, so one that can't be read is built anew where it stood. */
export const buildingsForm: Form = (value, where, aside) => {
  if (!isArray(value)) return undefined;
  const { layout } = Cfg.SceneCfg.building;
  for (const [index, extra] of value.slice(layout.length).entries()) aside(`${where}[${layout.length + index}]`, extra);
  value.length = Math.min(value.length, layout.length);
  const form = buildingForm();
  const buildings = value as BuildingData[];
  for (const [index, entry] of buildings.entries()) {
    const place = `${where}[${index}]`;
    const readable = form(entry, place, aside) as BuildingData | undefined;
    if (!readable) aside(place, entry);
    const building = readable ?? { type: layout[index].type };
    const before = buildings.slice(0, index).filter(({ type }) => type === building.type).length;
    building.level = Math.min(building.level ?? 1, topLevel(building.type, before));
    buildings[index] = building;
  }
  return buildings;
};
