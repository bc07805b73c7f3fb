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

/** A building's position is its place in the park for ever, so one that can't be read is built anew where it stood. */
export const buildingsForm: Form = (value, where, aside) => {
  if (!isArray(value)) return undefined;
  const { layout } = Cfg.SceneCfg.building;
  const building = buildingForm();
  for (const [index, entry] of value.slice(0, layout.length).entries()) {
    const place = `${where}[${index}]`;
    const readable = building(entry, place, aside);
    if (readable === undefined) aside(place, entry);
    value[index] = readable ?? { type: layout[index].type, level: 1 };
  }
  for (const [index, entry] of value.entries()) if (index >= layout.length) aside(`${where}[${index}]`, entry);
  value.length = Math.min(value.length, layout.length);
  return value;
};
