import { DlgMgr } from '../../ui/DlgMgr';
import type { BuildingScreens } from '../services';
import { HabitatDlg } from './HabitatDlg';
import { StoreDlg } from './StoreDlg';
import { TicketLobbyDlg } from './TicketLobbyDlg';
import { TicketOpenDlg } from './TicketOpenDlg';
import { VornNestDlg } from './VornNestDlg';

/** What opens behind the buildings of the park. */
export const buildingScreens: BuildingScreens = {
  openPark: () => DlgMgr.fetchDlg(TicketOpenDlg),
  showLobby: (gate) => DlgMgr.fetchDlg(TicketLobbyDlg, (dlg) => dlg.show(gate)),
  showStore: (index, store) => StoreDlg.show(index, store),
  showHabitat: (index) => HabitatDlg.show(index),
  showNest: (habitat) => DlgMgr.fetchDlg(VornNestDlg, (dlg) => dlg.setHabitat(habitat)),
};
