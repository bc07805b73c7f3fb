/*
 * Guards what the other rules stand on: that the sections and sheets have the right shape, and
 * that the cells fit the kind their column declares. checkConfig calls missingTables before it
 * runs any rule and stops if that answers anything, so rules can count on sections and header rows
 * being there. The rule cells then walks the sheets by the kinds listed in columns.
 */
import { type CellKind, columns } from '../columns';
import type { Cell, ConfigSections, SheetName } from '../types';
import { at, type Rule } from './reading';

/**
 * Forms for kinds that are taken apart later. A list may leave entries blank, as in "1,,3", while
 * a weighted entry needs digits on both sides of its point, so "11" fails.
 */
const grammar: Partial<Record<CellKind, { form: RegExp; sample: string }>> = {
  list: { form: /^\d*(\.\d+)?(,\d*(\.\d+)?)*$/, sample: '"1,2,3"' },
  pair: { form: /^\d+,\d+$/, sample: '"11,5"' },
  packed: { form: /^\d{3,}(,\d{3,})*$/, sample: '"2001102,2001201"' },
  weighted: { form: /^\d+\.\d+(,\d+\.\d+)*$/, sample: '"11.70,2.24"' },
  prizes: { form: /^\d+,\d+(\|\d+,\d+)*$/, sample: '"14,30|2,20"' },
};

/** What is wrong with a cell, or nothing. */
function fault(cell: Cell, kind: CellKind): string | null {
  // A question mark in the kind allows the cell to be empty: "number?" is tested as "number" once
  // something stands in it.
  const needed = kind.replace('?', '') as CellKind;
  const empty = cell === null || cell === '';
  if (kind === 'unread' || (empty && needed !== kind)) return null;
  if (empty) return 'is empty';
  // Number.isFinite converts nothing, so the text "5" is reported, and JSON.stringify keeps its
  // quotes to show why.
  if (needed === 'number') return Number.isFinite(cell) ? null : `${JSON.stringify(cell)} is no number`;
  if (needed === 'key') return null;
  // A goal is either a bare number or two whole numbers in a text, such as "3,2".
  if (needed === 'goal') return Number.isFinite(cell) || /^\d+,\d+$/.test(String(cell)) ? null : `${cell} is no goal`;
  // A lone 5 in a list column fails here: the number has to be written as "5".
  if (typeof cell !== 'string') return `${cell} must be written as text`;
  const rule = grammar[needed];
  // A kind without an entry in grammar accepts any text.
  return !rule || rule.form.test(cell) ? null : `"${cell}" should look like ${rule.sample}`;
}

/** Cells are read by position and with loose conversions: a wrong one would become NaN, or end the start without a word. */
export const cells: Rule = function* ({ sheets }) {
  for (const name of Object.keys(columns) as SheetName[]) {
    const kinds = Object.entries(columns[name]) as [string, CellKind][];
    for (const line of sheets[name]) {
      const cellsOf = line as Record<string, Cell>;
      // The first column declared for a sheet names the row in the message.
      const key = cellsOf[kinds[0][0]];
      for (const [column, kind] of kinds) {
        const problem = fault(cellsOf[column], kind);
        if (problem) yield `${at(name, key, column)}: ${problem}`;
      }
    }
  }
};

/**
 * Sections named here must be arrays and those in texts strings. The others must be plain objects,
 * so a new section of another shape has to be entered here too.
 */
const lists = ['AnimCfg', 'GMs', 'ItemTable', 'ShopCfg', 'ShopCoinsNum', 'ShopPoorItems'];
const texts = ['ShopItemLimitTip'];
/** Every section that something reads. */
const sections =
  `ActivityCfg AdvCfg AICfg AnimCfg AppGuide BattleCfg CollectionCfg CustomerCfg DailyMissionCfg DailyPlayCfg
  DigCfg DigLevelCfg ExploreCfg FishingCfg FishingLevelCfg FishingLevelCustomCfg FreePromoteCfg FuncList GameBoxCfg GMs
  GuideCfg GuideFuncCfg GuideName GuideStartEvt GuideUIID HopscotchCfg HopscotchLevelCfg InitCfg InviteFriendsCfg ItemFlyCfg
  ItemTable KnockEggCfg MiniCfg MixCfg MoneyStorageCfg Occ PackageLoadCfg ParkTargetCfg ParticleCfg PowerCfg RandomRwdCfg
  RedPacketCfg SceneCfg SelfTriggerGuideStep SevenDayLoginCfg ShareCards SharePolicyCfg ShopCfg ShopCoinsNum ShopItemLimitTip
  ShopPoorItems SoundCfg SpVornCfg StoreUpdateCfg SubscribeMsgCfg SystemCfg Tables TicketLobbyUpdateCfg UIOpEffect
  VornPuzzleCfg`.split(/\s+/);

/** Missing sections and sheets: without them nothing else can be read. */
export function missingTables(config: ConfigSections): string[] {
  // typeof calls arrays and null "object", so both are told apart first. An absent section comes
  // out as "undefined".
  const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : value === null ? 'nothing' : typeof value);
  const wanted = (name: string) => (lists.includes(name) ? 'list' : texts.includes(name) ? 'string' : 'object');
  const values = config as unknown as Record<string, unknown>;
  const wrong = sections
    .filter((name) => kindOf(values[name]) !== wanted(name))
    .map((name) => `${name}: should be a ${wanted(name)}, is ${kindOf(values[name])}`);
  // A sheet's first row is its header and must be an array, so an empty sheet counts as missing.
  // Without Tables each sheet is reported, besides Tables itself.
  const sheets = Object.keys(columns)
    .filter((name) => !Array.isArray(config.Tables?.[name as SheetName]?.[0]))
    .map((name) => `Tables, ${name}: the sheet or its header is missing`);
  const players = config.PlayerData ? ['PlayerData: must be absent, or it replaces every player’s data'] : [];
  return [...wrong, ...sheets, ...players];
}
