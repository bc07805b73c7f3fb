import { habitatsOfArea } from '../../../world/names';
import type { PageEntry } from '../../../world/tables/types';
import { BuildingType } from '../../data/kinds';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { pagesOfArea } from '../areas';
import { MainDlg } from '../home/MainDlg';
import { guideProgressSlot } from '../services';
import { VornPark } from '../VornPark';
import { ParkDlg } from './ParkDlg';
import { ParkNavigateMgr } from './ParkNavigateMgr';

/** All parts of the park and who lives there; a tap leads to the place. */
export class ParkNavigateDlg extends ParkDlg {
  constructor() {
    super('ParkNavigateDlg');
  }

  override OnGetBGAlpha(): number {
    return 0.6;
  }

  override OnInit(): void {
    this.adaptBanner();
    super.OnInit();
    const list = this.GetList('list')!;
    const areas = RpcServer.parkData.buildingDatas.flatMap(({ type }, index) =>
      type === BuildingType.gate || type === BuildingType.store ? [index] : [],
    );
    const arrows = areas.map((index, area) => this._showArea(list.takeCell().asCom!, area, index));
    const nextArea = VornPark.me.getBuildingCfg(pagesOfArea * areas.length);
    if (nextArea) this._showLocked(list.takeCell().asCom!, nextArea, areas.length);
    if (areas.length > 1) guideProgressSlot.use.startGuide(Cfg.GuideName.Store);
    list.scrollToCell(Math.max(0, arrows.indexOf(true)), true);
    DlgMgr.getDlgSafe(MainDlg, (home) => {
      home.bottomComp.parkTipsVis = false;
    });
  }

  override OnClose(): void {
    if (ParkNavigateMgr.me.navDlgOpened) return;
    ParkNavigateMgr.me.navDlgOpened = true;
    NotifyMgr.me.invalidNode(NotifyNodeID.navigate);
  }

  /** Answers whether somebody there can be merged. */
  private _showArea(cell: GComponent, area: number, index: number): boolean {
    this._showCard(cell, VornPark.me.getBuildingCfg(index)!, true);
    const there = this.GetUIChild('n12', cell)!;
    there.onClick(this, () => this._goTo(index));
    const arrows = speciesCells(cell).map((one, i) => this._showSpecies(one, area * habitatsOfArea + i));
    const canMerge = arrows.includes(true);
    this.GetUIChild('reminder', cell)!.visible = canMerge && !ParkNavigateMgr.me.navDlgOpened;
    if (area === 1) this.bindGuide(Cfg.GuideUIID.desertArea, there);
    return canMerge;
  }

  /** What comes next, and what it takes. */
  private _showLocked(cell: GComponent, page: PageEntry, areas: number): void {
    this._showCard(cell, page, false);
    this.SetText('condition', ttt('解锁条件：拥有{0}种沃恩', areas * habitatsOfArea), cell);
    this.GetUIChild('reminder', cell)!.visible = false;
    for (const one of speciesCells(cell)) one.visible = false;
  }

  private _showCard(cell: GComponent, { name = '', card = '' }: PageEntry, isUnlocked: boolean): void {
    this.SetText('name', ttt(name), cell);
    this.SetIcon('bg', card, cell);
    cell.getController('isUnlock')!.page = isUnlocked ? 1 : 0;
  }

  /** The species that the player got as the `place`-th. Answers whether two of it can be merged now. */
  private _showSpecies(cell: GObject, place: number): boolean {
    const species = RpcServer.vornData.getVornSpeciByIndex(place);
    cell.visible = species !== undefined;
    if (!species) return false;
    const { vornTable } = TableServer;
    const { vornData } = RpcServer;
    const best = vornTable.getVornsByType(species.type)![
      Math.max(1, vornData.getVornMaxLevelBySpeci(species.type)) - 1
    ];
    const isKnown = vornData.getVornTypeUnlock(species.type);
    this.SetIcon('n0', best.headIcon, cell);
    this.SetText('n2', isKnown ? best.name : '？', cell);
    const habitat = VornPark.me.getHabitatByVornType(species.type)!;
    this.GetUIChild('arrow', cell)!.visible = habitat.vornMayMerge;
    cell.onClick(this, () => this._goTo(habitat.index));
    return habitat.vornMayMerge;
  }

  private _goTo(index: number): void {
    VornPark.me.locateBuilding(index);
    this.Close();
  }
}

const speciesCells = (cell: GComponent) =>
  Array.from({ length: habitatsOfArea }, (_, i) => cell.getChild(`vorn${i + 1}`)!);
