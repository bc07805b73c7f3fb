import { expect, it } from 'vitest';
import { digging } from '../../../world/tables/digging';
import { RpcServer } from '../../data/records/RpcServer';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { DigEndDlg } from './DigEndDlg';
import { DigFragmentDlg } from './DigFragmentDlg';
import { fossilsOwned, look, startDig, tap } from './fixture';

it("the first dig: stones break, pieces fly to their cards, and each whole fossil is the player's", () => {
  const dlg = startDig(digging.DigLevelCfg.spLevel1_1);
  expect(look(dlg, 1, 1)).toBe('stone piece');
  tap(dlg, 1, 1);
  expect(look(dlg, 1, 1)).toBe('piece');
  tap(dlg, 1, 1);
  expect(look(dlg, 1, 1)).toBe('');
  for (const [row, column] of [
    [1, 3],
    [2, 0],
    [3, 4],
    [4, 1],
    [4, 1],
    [5, 2],
    [5, 4],
  ])
    tap(dlg, row, column);
  expect(dlg.fossils.map((fossil) => fossil.checkIsAllGet())).toEqual([true, true, true]);
  expect(dlg.fossils.map(({ fossilId }) => fossilsOwned(fossilId))).toEqual([1, 1, 1]);
  dlg.GetButton('confirmBtn')!.fireClick();
  expect(DlgMgr.getDlg(DigEndDlg)!.GetList('getList')!.count).toBe(3);
  DlgMgr.getDlg(DigEndDlg)!.GetButton('returnBtn')!.fireClick();
  pass(3);
  expect(DlgMgr.getDlg(DigFragmentDlg)).toBe(null);
  expect(RpcServer.digData.allDigCount).toBe(1);
});
