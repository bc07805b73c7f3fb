import type { Cell, Sheet } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows, SheetRow } from './SheetRow';

/** One dig level: what it costs, what lies there, how much of it a stone covers, and what expeditions bring home. */
export class DigLevelBase extends SheetRow<'digLevel'> {
  /** The levels open in the order of their ids. */
  readonly id = this._integer('id');
  /** Coins for the first dig; each dig raises the price. */
  readonly baseMoney = this._integer('baseMoney');
  readonly moneyAdd = this._integer('moneyAdd');
  /** Park level from which the level is open. */
  readonly unlockLv = this._integer('unlockLv');
  /** How many goods a board holds. */
  readonly minItem = this._integers('items')[0];
  readonly maxItem = this._integers('items')[1] ?? Number.NaN;
  /** With more fragments than this on a board, the fossil of the third pool stays away. */
  readonly maxFragmen = this._integer('maxFragmen');
  /** How many decoys a board holds. */
  readonly minFakeFragment = this._integers('fakes')[0];
  readonly maxFakeFragment = this._integers('fakes')[1] ?? Number.NaN;
  readonly collectProb = this._real('collectProb');
  /** Fossils, with how many of each there are until the pool is filled anew. */
  readonly pool1 = this._packed('pool1');
  readonly pool2 = this._packed('pool2');
  readonly pool3 = this._packed('pool3');
  readonly itemPool = this._weighted('itemPool');
  readonly collectPool = this._weighted('collectPool');
  /** The component that shows the level where one is chosen. */
  readonly ledgeChooseUI = this._text('ledgeChooseUI');
  /** The vorns whose fossils lie here. */
  readonly existVorn = this._integers('existVorn');
  /** Chance that a stone has a gap. */
  readonly gapStoneRate = this._real('gapStoneRate');

  // The share of each kind that a stone covers.
  readonly collectCoverRate = this._real('collectCoverRate');
  readonly bigFragmentCoverRate = this._real('bigFragmentCoverRate');
  readonly smallFragmentCoverRate = this._real('smallFragmentCoverRate');
  readonly moneyCoverRate = this._real('moneyCoverRate');
  readonly diamondCoverRate = this._real('diamondCoverRate');
  readonly fakeFragmentCoverRate = this._real('fakeFragmentCoverRate');
  /** Of the cells with nothing in them. */
  readonly restCoverRate = this._real('restCoverRate');

  // Expeditions: how often each kind is drawn, and the chance of each draw in percent.
  readonly exploreGoldCoinPart = this._real('exploreGoldCoinPart');
  readonly exploreDmdNumber = this._integer('exploreDmdNumber');
  readonly exploreDmdProb = this._integer('exploreDmdProb');
  readonly exploreFossilNumber = this._integer('exploreFossilNumber');
  readonly exploreFossilProb = this._integer('exploreFossilProb');
  readonly exploreCollectionNumber = this._integer('exploreCollectionNumber');
  readonly exploreCollectionProb = this._integer('exploreCollectionProb');
  readonly exploreInvitationNumber = this._integer('exploreInvitationNumber');
  readonly exploreInvitationProb = this._integer('exploreInvitationProb');
  readonly exploreFishingTicketNumber = this._integer('exploreFishingTicketNumber');
  readonly exploreFishingTicketProb = this._integer('exploreFishingTicketProb');

  /** Chance of a fossil from the third pool. */
  readonly threeFossilRate = this._real('threeFossilRate');
  readonly hireTicketCoverRate = this._real('hireTicketCoverRate');
  readonly limitRate = this._real('limitRate');
  readonly limitPool = this._weighted('limitPool');
  readonly limitCoverRate = this._real('limitCoverRate');

  constructor(cells: readonly Cell[]) {
    super('digLevel', cells);
  }
}

export class DigLevelTable {
  /** From the first level to the last. */
  readonly digLevelDic: FastDict<DigLevelBase>;

  constructor(sheet: Sheet, firstRow: number) {
    this.digLevelDic = keyRows(readRows(sheet, firstRow, DigLevelBase), 'id');
  }

  getDigLevel(id: number | string): DigLevelBase | undefined {
    return this.digLevelDic.getValue(id);
  }

  getAllLedgeNum(): number {
    return this.digLevelDic.size;
  }
}
