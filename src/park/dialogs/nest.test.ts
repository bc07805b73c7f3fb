import { expect, it } from 'vitest';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import { DlgMgr } from '../../ui/DlgMgr';
import type { Habitat } from '../habitat/Habitat';
import { DoctorDlg } from './DoctorDlg';
import { find, habitat, openScreens, play, read, vorn } from './fixture';
import { VornNestDlg } from './VornNestDlg';
import { VornNestMgr } from './VornNestMgr';

it('the doctor comes for new vorns that find their habitat full, and for nobody else', () => {
  play([habitat({ [vorn(1)]: 2 }), habitat({ [vorn(2)]: 3 }), habitat({ [vorn(3)]: 3 })]);
  new VornNestMgr();
  const { vornData } = RpcServer;
  vornData.addVorn(vorn(1), 1);
  vornData.transferVorn(vorn(1), 1, VornWhere.Habitat, VornWhere.Nest);
  expect(openScreens()).toBe('');
  vornData.addVorn(vorn(2), 1);
  vornData.addVorn(vorn(3), 1);
  expect([openScreens(), read(DlgMgr.getDlg(DoctorDlg)!, 'txt')]).toEqual(['DoctorDlg', ['短尾沃恩']]);
  find(DlgMgr.getDlg(DoctorDlg)!, 'upgradeBtn').asButton!.fireClick();
  expect(openScreens()).toBe('HabitatDlg');
});

it('the nest lists each vorn that waits, and follows who comes and goes there', () => {
  const park = play([habitat({ [vorn(1)]: 2 }, { [vorn(1)]: 2, [vorn(1, 2)]: 1 })]);
  DlgMgr.fetchDlg(VornNestDlg, (dlg) => dlg.setHabitat(park.getBuilding(1) as Habitat));
  const list = DlgMgr.getDlg(VornNestDlg)!.GetList('list')!;
  const shown = () =>
    Array.from({ length: list.count }, (_, i) => {
      const cell = list.cellAt(i)!.asCom!;
      return ['level', 'badge', 'vorn'].map((name) => cell.getChild(name)!.text || cell.getChild(name)!.icon);
    });
  const [small, young] = [1, 2].map((level) => {
    const { badge, illustration } = TableServer.vornTable.getVorn(vorn(1, level))!;
    return [`${level}级`, badge, illustration];
  });
  expect(shown()).toEqual([small, small, young]);
  RpcServer.vornData.transferVorn(vorn(1), 1, VornWhere.Nest, VornWhere.Habitat);
  expect(shown()).toEqual([small, young]);
});
