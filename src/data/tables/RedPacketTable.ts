/*
 * Reads the red packet sheet from its first data row on and files the rows by vorn.
 */
import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows, SheetRow } from './SheetRow';

export class RedPacketBase extends SheetRow<'redPacket'> {
  readonly vornId = this._integer('vornId');
  readonly ticket = this._integer('ticket');
  readonly parkLevel = this._integer('parkLevel');

  constructor(cells: readonly Cell[]) {
    super('redPacket', cells);
  }
}

export class RedPacketTable {
  readonly redPacketDic: FastDict<RedPacketBase>;

  constructor(sheet: Sheet, firstRow: number) {
    // A vorn has one row at most: a later row with the same vornId replaces the earlier.
    this.redPacketDic = keyRows(readRows(sheet, firstRow, RedPacketBase), 'vornId');
  }
}
