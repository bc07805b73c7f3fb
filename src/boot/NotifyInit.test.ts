import { beforeEach, expect, it } from 'vitest';
import { logIn } from '../data/fixture';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { TimeUtil } from '../foundation/TimeUtil';
import { makeComponent, makePackage } from '../kit/fixture';
import { StorageEntry } from '../link/store/StorageEntry';
import { redPacketSlot } from '../park/home/services';
import { ExploreMgr } from '../sidegames/expeditions/ExploreMgr';
import { pass } from '../ui/fixture';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { NotifyInit } from './NotifyInit';

beforeEach(() => {
  makePackage([{ name: 'red_point' }, { name: 'red_packet_point' }], { name: 'GameUI' });
  NotifyInit.initNodes();
});

it('points at the contact screen until it has been opened once', () => {
  logIn();
  const button = makeComponent({});
  const refresh = () => {
    NotifyMgr.me.invalidNode(NotifyNodeID.serviceBtn);
    pass(1);
    return button.numChildren;
  };
  NotifyMgr.me.bindNode(NotifyNodeID.serviceBtn, button);
  expect(refresh()).toBe(1);
  Cfg.Occ.service = 'all';
  expect(refresh()).toBe(0);
  Cfg.Occ.service = undefined;
  expect(refresh()).toBe(1);
  StorageEntry.remote.setValue(GameDataKey.CallUsDlgOpened, true);
  expect(refresh()).toBe(0);
});

it('says when a red packet is among what waits for the vorns', () => {
  logIn();
  const button = makeComponent({});
  const marker = (canGetRedPacketIds: number[]) => {
    redPacketSlot.fill({ open: true, canGetRedPacketIds });
    NotifyMgr.me.invalidNode(NotifyNodeID.vornIllustrationTag);
    pass(1);
    return button.children.map(({ address }) => address);
  };
  NotifyMgr.me.bindNode(NotifyNodeID.vornChoose, button);
  expect(marker([101])).toEqual(['ui://GameUI/red_packet_point']);
  expect(marker([])).not.toContain('ui://GameUI/red_packet_point');
  redPacketSlot.fill(null);
});

it('calls to the expeditions as long as somebody could leave', () => {
  logIn();
  const { exploreData, funcData } = RpcServer;
  funcData._internal_unlockFunc('explore');
  exploreData.setExploreTeamUnlocked(1);
  expect(ExploreMgr.me.refreshReminder()).toBe(true);
  const button = makeComponent({});
  NotifyMgr.me.bindNode(NotifyNodeID.exploreLedgeTag, button);
  expect(button.numChildren).toBe(1);
  for (const { id } of exploreData.myExplorers) exploreData.removeExplorer(id);
  pass(1);
  expect(button.numChildren).toBe(0);
});

it('shows at midnight what the new day brings', () => {
  logIn();
  NotifyInit.initNodes();
  RpcServer.funcData._internal_unlockFunc('explore');
  RpcServer.exploreData.explorerHireTimesToday = 1;
  const button = makeComponent({});
  NotifyMgr.me.bindNode(NotifyNodeID.explorerHireBtn, button);
  expect(button.numChildren).toBe(0);
  pass(TimeUtil.restOfDay + 2);
  expect(button.numChildren).toBe(1);
});
