import { expect, it } from 'vitest';
import { logIn } from '../data/fixture';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { makeComponent, makePackage } from '../kit/fixture';
import { StorageEntry } from '../link/store/StorageEntry';
import { pass } from '../ui/fixture';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { NotifyInit } from './NotifyInit';

it('points at the contact screen until it has been opened once', () => {
  logIn();
  makePackage([{ name: 'red_point' }], { name: 'GameUI' });
  NotifyInit.initNodes();
  const button = makeComponent({});
  const refresh = () => {
    NotifyMgr.me.invalidNode(NotifyNodeID.serviceBtn);
    pass(1);
    return button.numChildren;
  };
  NotifyMgr.me.bindNode(NotifyNodeID.moreBtn, button);
  expect(refresh()).toBe(1);
  Cfg.Occ.service = 'all';
  expect(refresh()).toBe(0);
  Cfg.Occ.service = undefined;
  expect(refresh()).toBe(1);
  StorageEntry.remote.setValue(GameDataKey.CallUsDlgOpened, true);
  expect(refresh()).toBe(0);
});
