import { afterEach, beforeEach, vi } from 'vitest';
import { savedPlayer } from '../../data/fixture';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { PendingCredits } from '../../data/PendingCredits';
import type { BuildingData } from '../../data/records/buildings';
import { VornWhere } from '../../data/records/VornSpeci';
import { parkTargetSlot, shopSlot } from '../../data/services';
import type { GObject } from '../../kit/GObject';
import type { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { openPark } from '../fixture';
import type { VornPark } from '../VornPark';

/** For tests: a player with these buildings behind the gate, all eggs open, and so much in the bag. */
export function play(
  buildings: BuildingData[] = [],
  { coins = 0, diamonds = 0, parkLevel = 0, gate = {} as Partial<BuildingData> } = {},
  role: Record<string, unknown> = {},
): VornPark {
  const types = buildings.flatMap(({ vorn }) => vorn?.type ?? []);
  const park = openPark({
    _SSDScene: { Building: [{ type: BuildingType.gate, level: 1, ...gate }, ...buildings] },
    _SSDBag: { VornTypeUnlock: types.map((tp) => ({ tp, unlock: true })) },
    ...role,
  });
  parkTargetSlot.fill({ parkLevel: () => parkLevel, onLevelUp: () => {} });
  if (coins) ItemBag.me.addItem(ItemBag.MoneyId, coins);
  if (diamonds) ItemBag.me.addItem(ItemBag.DiamondId, diamonds);
  return park;
}

/** For tests: the game was killed, and starts again with what was saved of it. */
export function playAgain(parkLevel = 0): VornPark {
  const role = savedPlayer();
  const park = play([], { parkLevel }, role);
  PendingCredits.payLeftovers();
  return park;
}

/** The id of a vorn. */
export const vorn = (species: number, level = 1) => 10000 + 10 * species + level;

/** A habitat with so many vorns of each id; those in the nest come second. */
export function habitat(
  owned: Record<number, number>,
  nest: Record<number, number> = {},
  more: Partial<BuildingData> = {},
): BuildingData {
  const units = (ids: Record<number, number>, where: number) =>
    Object.entries(ids).map(([id, num]) => ({ id: Number(id), num, where }));
  const vorns = [...units(owned, VornWhere.Habitat), ...units(nest, VornWhere.Nest)];
  const type = Math.floor((vorns[0].id - 10000) / 10);
  return { type: BuildingType.habitat, level: 1, vorn: { type, vorns }, ...more };
}

/** Finds "mergeCom/vornTable/n0" below the window. */
export function find(dlg: DlgBase, path: string): GObject {
  const names = path.split('/');
  const found = names.reduce<GObject | null>((at, name) => at?.asCom?.getChild(name) ?? null, dlg.window);
  if (!found) throw new Error(`There is no ${path} in ${dlg.dlgName}`);
  return found;
}

/** The texts that the player sees; "-" where one is hidden. */
export const read = (dlg: DlgBase, ...paths: string[]) =>
  paths.map((path) => {
    const child = find(dlg, path);
    return child.shown ? child.text : '-';
  });

export const page = (dlg: DlgBase, path: string, controller: string) =>
  find(dlg, path).asCom!.getController(controller)!.pageName;

export const openScreens = () => {
  const names: string[] = [];
  DlgMgr.traverse((dlg) => names.push(dlg.dlgName));
  return names.join(' ');
};

/** Hears in each test of a file what the shop is asked for, and the little tips. */
export function hearRefusals() {
  const [needItem, tip] = [vi.fn(), vi.fn()];
  beforeEach(() => {
    shopSlot.fill({ needItem });
    vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(tip);
  });
  afterEach(() => {
    needItem.mockClear();
    tip.mockClear();
    vi.restoreAllMocks();
  });
  return { needItem, tip };
}
