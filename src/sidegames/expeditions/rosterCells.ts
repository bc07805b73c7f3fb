import type { ExplorerVO } from '../../data/records/ExploreData';
import { Cfg } from '../../foundation/Cfg';

/** A cell of the roster: an explorer, or what keeps the rows of the groups together. */
export interface RosterCell {
  /** Address of the cell, where it isn't an explorer's. */
  url?: string;
  explorer?: ExplorerVO;
}

const blanks = (url: string, count: number): RosterCell[] => Array.from({ length: count }, () => ({ url }));

/** All cells in order: both groups begin with a row that says who they are. */
export function rosterCells(idle: ExplorerVO[], working: ExplorerVO[], columns: number): RosterCell[] {
  const { leisureBar, workingBar, emptyBarItem, emptyExplorerItem } = Cfg.ExploreCfg;
  const group = (bar: string, explorers: ExplorerVO[]): RosterCell[] =>
    explorers.length
      ? [{ url: bar }, ...blanks(emptyBarItem, columns - 1), ...explorers.map((explorer) => ({ explorer }))]
      : [];
  const isRagged = working.length > 0 && idle.length % columns > 0;
  const rest = isRagged ? columns - (idle.length % columns) : 0;
  return [...group(leisureBar, idle), ...blanks(emptyExplorerItem, rest), ...group(workingBar, working)];
}
