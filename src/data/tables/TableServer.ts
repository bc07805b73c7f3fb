import { checkConfig } from '../../../world/tables/check';
import type { Sheet, SheetName } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { AnimTable } from './AnimTable';
import { BattleTable } from './BattleTable';
import { CollectionTable } from './CollectionTable';
import { CustomerTable } from './CustomerTable';
import { DigLevelTable } from './DigLevelTable';
import { FossilTable, FragmentTable } from './FossilTable';
import { HabitatTable } from './HabitatTable';
import { MissionTable } from './MissionTable';
import { RedPacketTable } from './RedPacketTable';
import { TableParser } from './TableParser';
import { VornTable } from './VornTable';

/** All typed tables. They are built when the game starts, and read for the whole run. */
export class TableServer {
  private static _instance: TableServer;

  private readonly _vornTable = build('vorn', VornTable);
  private readonly _fossilTable = build('fossil', FossilTable);
  private readonly _fragmentTable = build('fragment', FragmentTable);
  private readonly _missionTable = build('mission', MissionTable);
  private readonly _digLevelTable = build('digLevel', DigLevelTable);
  private readonly _customerTable = build('customer', CustomerTable);
  private readonly _collectionTable = build('collection', CollectionTable);
  private readonly _habitatTable = build('habitat', HabitatTable);
  private readonly _battleTable = new BattleTable();
  private readonly _animTable = new AnimTable(Cfg.AnimCfg, 0);
  private readonly _redPacketTable = build('redPacket', RedPacketTable);

  constructor() {
    TableServer._instance = this;
  }

  /** The first thing that is wrong with the configuration, in one line; null when the game can start with it. */
  static findFault(): string | null {
    return checkConfig(Cfg)[0] ?? null;
  }

  static get me(): TableServer {
    return TableServer._instance;
  }

  static get vornTable(): VornTable {
    return TableServer._instance._vornTable;
  }

  static get fossilTable(): FossilTable {
    return TableServer._instance._fossilTable;
  }

  static get fragmentTable(): FragmentTable {
    return TableServer._instance._fragmentTable;
  }

  static get missionTable(): MissionTable {
    return TableServer._instance._missionTable;
  }

  static get digLevelTable(): DigLevelTable {
    return TableServer._instance._digLevelTable;
  }

  static get customerTable(): CustomerTable {
    return TableServer._instance._customerTable;
  }

  static get collectionTable(): CollectionTable {
    return TableServer._instance._collectionTable;
  }

  static get habitatTable(): HabitatTable {
    return TableServer._instance._habitatTable;
  }

  static get battleTable(): BattleTable {
    return TableServer._instance._battleTable;
  }

  static get animTable(): AnimTable {
    return TableServer._instance._animTable;
  }

  static get redPacketTable(): RedPacketTable {
    return TableServer._instance._redPacketTable;
  }
}

/** Row 0 of a sheet is its header. */
function build<Table>(name: SheetName, Table: new (sheet: Sheet, firstRow: number) => Table): Table {
  return new Table(TableParser.getTable(name)!, 1);
}
