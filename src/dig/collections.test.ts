/*
 * Tests CollectionMgr without any dialog: the status and reminder of a collectible as its pieces
 * and level change, and the sum of buffs over all collectibles of a kind. Levels are written
 * straight into the record, so prices are paid by hand where they matter.
 */
import { expect, it, vi } from 'vitest';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { CollectionBuffType } from '../data/tables/CollectionTable';
import { TableServer } from '../data/tables/TableServer';
import { CollectionMgr, CollectionStatus } from './CollectionMgr';
import { startDigging } from './fixture';

const { Nothing, Full, Active, Upgrade } = CollectionStatus;
/**
 * Each entry holds the rows of one collectible, with the index equal to the level.
 */
const collectibles = () => TableServer.collectionTable.collectionDic.values();

it('raises a collectible from level to level for its pieces, up to the top', () => {
  startDigging({}, { open: ['collection'] });
  const mgr = CollectionMgr.me;
  const [levels] = collectibles();
  const [{ id }] = levels;
  const statuses: number[][] = [];
  // Each round notes status and reminder twice, without the pieces and with exactly enough of
  // them.
  while (mgr.getCollectionStatus(id) !== Full) {
    const poor = [mgr.getCollectionStatus(id), Number(mgr.refreshReminder())];
    ItemBag.me.addItem(id, mgr.getLevelUpgradeCost(id));
    statuses.push([...poor, mgr.getCollectionStatus(id), Number(mgr.refreshReminder())]);
    // Must come before the level rises, or the price of the following step would be taken.
    ItemBag.me.removeItem(id, mgr.getLevelUpgradeCost(id));
    RpcServer.vornData.setCollectionLevel(id, RpcServer.vornData.getCollectionLevel(id) + 1);
  }
  // One round for each row above level 0. Only the first leads to Active, the later ones to
  // Upgrade.
  expect(statuses).toEqual(levels.slice(1).map((_, i) => [Nothing, 0, i ? Upgrade : Active, 1]));
  ItemBag.me.addItem(id, 1000);
  expect(mgr.getCollectionStatus(id)).toBe(Full);
  // The table may have lost its last levels since.
  RpcServer.vornData.setCollectionLevel(id, 99);
  expect(mgr.getCurCollectionBase(id)).toBe(levels.at(-1));
});

it('shows nobody a red dot before the collection opens', () => {
  startDigging();
  const [[{ id }]] = collectibles();
  // More than enough pieces, so that only the closed collection can keep the reminder off.
  ItemBag.me.addItem(id, 1000);
  expect(CollectionMgr.me.refreshReminder()).toBe(false);
});

it('adds up what all collectibles of a kind do for the park', () => {
  startDigging();
  const mgr = CollectionMgr.me;
  const heard = vi.fn();
  mgr.on(CollectionMgr.Events.BuffUp, null, heard);
  for (const kind of Object.values(CollectionBuffType)) {
    const ofKind = collectibles().filter(([{ type }]) => type === kind);
    expect([kind, mgr.getBuffByType(kind)]).toEqual([kind, 0]);
    let percent = 0;
    for (const levels of ofKind) {
      RpcServer.vornData.setCollectionLevel(levels[0].id, 2);
      mgr.setBuffUp(levels[0].id);
      percent += levels[2].addition;
    }
    expect(percent).toBeGreaterThan(0);
    // The table counts in percent, the buff is a fraction: 10 and 15 together give 0.25.
    expect(mgr.getBuffByType(kind)).toBe(percent / 100);
    expect(heard).toHaveBeenLastCalledWith(kind);
  }
});
