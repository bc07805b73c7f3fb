import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { Habitat } from '../habitat/Habitat';

/** Everybody who waits in a nest for room in the habitat. */
export class VornNestDlg extends DlgBase {
  private _habitat!: Habitat;
  /** One for each single vorn. */
  private _vornIDs: number[] = [];

  constructor() {
    super('VornNestDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    const list = this.GetList('list')!;
    list.setVirtual();
    list.setRenderer(this, this._showVorn);
  }

  setHabitat(habitat: Habitat): void {
    this.clearAllEvents();
    this._habitat = habitat;
    this.addEvent(habitat, Habitat.Event.VornNum, this._handleVornNum);
    this._refresh();
  }

  private _handleVornNum(_type: number, _id: number, _change: number, where: number): void {
    if (where === VornWhere.Nest) this._refresh();
  }

  private _refresh(): void {
    this._vornIDs = this._habitat.vornSpeci.getVornsByID(0, VornWhere.Nest).map(({ id }) => id);
    this.GetList('list')!.count = this._vornIDs.length;
  }

  private _showVorn(index: number, cell: GObject): void {
    const { level, badge, illustration } = TableServer.vornTable.getVorn(this._vornIDs[index])!;
    this.SetText('level', ttt('{0}级', level), cell);
    this.SetIcon('badge', badge, cell);
    this.SetIcon('vorn', illustration, cell);
  }
}
