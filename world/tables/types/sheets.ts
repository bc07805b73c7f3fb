/** Lists, pairs and weights are always text, so that "5.30" keeps its nought. */
export type Cell = string | number | null;
/** Row 0 is the header; cells count by position. */
export type Sheet = Cell[][];
export type SheetName =
  | 'vorn'
  | 'fossil'
  | 'fragment'
  | 'mission'
  | 'digLevel'
  | 'customer'
  | 'collection'
  | 'habitat'
  | 'npc'
  | 'level'
  | 'chapter'
  | 'redPacket'
  | 'talent'
  | 'illegalWords';
export type Tables = Record<SheetName, Sheet>;
