import { RpcServer } from '../data/records/RpcServer';
import { VornData } from '../data/records/VornData';
import { VornWhere } from '../data/records/VornSpeci';
import { TableServer } from '../data/tables/TableServer';
import type { VornBase } from '../data/tables/VornBase';
import { Cfg } from '../foundation/Cfg';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { FastDict } from '../foundation/ferrun/FastDict';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { redPacketSlot } from '../park/home/services';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { VornPuzzleMgr } from './VornPuzzleMgr';

/** A vorn that can be revived from its fossils. */
export class ChooseItemData {
  constructor(
    readonly id: number,
    /** Fossils in its skeleton. */
    readonly num: number,
    readonly icon: string,
  ) {}
}

/** Who can be revived, and which vorns are lit in the illustration book. */
export class VornChooseMgr extends EventDispatcher {
  static readonly Event = {
    /** (stage point of its picture): the book begins to light a vorn. */
    NewVornLighten: 'NewVornLighten',
  } as const;

  private static _me: VornChooseMgr | null = null;

  /** One entry a species, in the order of the book. */
  readonly chooseItemArray: readonly ChooseItemData[] = readChooseItems();
  /** The rows of all vorns by species and level. */
  readonly vornDic = readVornLevels();
  private _maxLevelDic = new FastDict<number>();
  private _canLightenIds: number[] = [];

  private constructor() {
    super();
    RpcServer.vornData.on(VornData.Event.NewVornExhibit, this, () => {
      this.setVornLightenData();
      NotifyMgr.me.invalidNode(NotifyNodeID.vornIllustrationTag);
    });
  }

  static get me(): VornChooseMgr {
    VornChooseMgr._me ??= new VornChooseMgr();
    return VornChooseMgr._me;
  }

  /** The highest level of each species that lives in a habitat, as of the last new vorn there. */
  get maxLevelDic(): FastDict<number> {
    return this._maxLevelDic;
  }

  /** The vorns whose pictures wait to be lit. */
  get canLightenIds(): readonly number[] {
    return this._canLightenIds;
  }

  /** Looks through the habitats. */
  setVornLightenData(): void {
    this._maxLevelDic = new FastDict();
    for (const type of TableServer.vornTable.sortedVornTypes) {
      const level = RpcServer.vornData.getVornMaxLevelBySpeci(type, VornWhere.Habitat);
      if (level > 0) this._maxLevelDic.setValue(type, level);
    }
    this._findLightable();
  }

  // Reviving.

  refreshReminder(): boolean {
    return this.haveCanActiveVorn();
  }

  haveCanActiveVorn(): boolean {
    return this.chooseItemArray.some(isRevivable);
  }

  /** -1 when there is none. */
  findFirstCanAliveVorn(): number {
    return this.chooseItemArray.find(isRevivable)?.id ?? -1;
  }

  canVornAlive(vornID: number): boolean {
    const item = this.chooseItemArray.find(({ id }) => id === vornID);
    return item !== undefined && item.num > 0 && isRevivable(item);
  }

  // The illustration book.

  /** Whether the book has something to light, or a red packet to give. */
  refreshIlluReminder(): boolean {
    const packets = redPacketSlot.use;
    return this._canLightenIds.length > 0 || (packets.open && packets.canGetRedPacketIds.length > 0);
  }

  lightenVorn(vornID: number): void {
    StorageEntry.remote.setValue(GameDataKey.VornLighten, { ...litVorns(), [vornID]: true });
    this._findLightable();
  }

  vornLightened(vornID: number): boolean | undefined {
    return litVorns()[vornID];
  }

  /** What all lit vorns add to the park's popularity. */
  getAllLightenPopularity(): number {
    return Object.entries(litVorns())
      .filter(([, isLit]) => isLit === true)
      .reduce((sum, [id]) => sum + TableServer.vornTable.getLightenPopular(id), 0);
  }

  private _findLightable(): void {
    const lit = litVorns();
    this._canLightenIds = RpcServer.vornData.getOwnIdsInHabitat().filter((id) => !lit[id]);
  }
}

function readChooseItems(): ChooseItemData[] {
  return TableServer.vornTable.sortedVorns
    .filter(({ id, type }) => id % 10 === 1 && !Cfg.SpVornCfg.noBoneVornType.includes(type))
    .map(({ id, parts, icon }) => {
      const slots = parts.reduce((sum, { num }) => sum + num, 0);
      return new ChooseItemData(id, slots, icon);
    });
}

function readVornLevels(): FastDict<FastDict<VornBase>> {
  const species = new FastDict<FastDict<VornBase>>();
  for (const row of TableServer.vornTable.vornDic.values()) {
    const levels = species.getValue(row.type) ?? new FastDict<VornBase>();
    levels.setValue(row.level, row);
    species.setValue(row.type, levels);
  }
  return species;
}

function isRevivable({ id, num }: ChooseItemData): boolean {
  const puzzle = VornPuzzleMgr.me;
  return puzzle.getVornFossilNum(id) + puzzle.getVornInsetFossilNum(id).insetNum >= num;
}

function litVorns(): Record<string, boolean | undefined> {
  return StorageEntry.remote.getValue(GameDataKey.VornLighten, {});
}
