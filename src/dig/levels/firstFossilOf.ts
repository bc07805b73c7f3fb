import type { FossilBase } from '../../data/tables/FossilTable';
import { TableServer } from '../../data/tables/TableServer';

/** The fossil that stands for a vorn where there is room for one only: its skull. */
export function firstFossilOf(vornID: number): FossilBase | undefined {
  const [skull] = TableServer.vornTable.getVorn(vornID)?.parts ?? [];
  return skull && TableServer.fossilTable.getFossil(skull.id);
}
