import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { UiList } from '../../kit/UiList';
import { redPacketSlot } from '../../park/home/services';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { PointingHand } from '../../ui/widgets/PointingHand';
import { VornChooseMgr } from '../VornChooseMgr';
import { illustrationRuleDlg } from './illustrationRuleDlg';
import { VornParticularDlg } from './VornParticularDlg';

const secondsOfSparks = 1.5;

/** The illustration book: a row for each species, a picture for each of its levels. */
export class illustrationWrapper extends UIWrapperBase {
  private _typeList!: UiList;
  private _hand: PointingHand | null = null;
  /** Rows that have been shown; a list that draws only what is in view takes all others for plain ones. */
  private readonly _renderedRows = new Set<number>();
  private _rowHeight = { normal: 0, sp: 0 };

  override onInit(): void {
    this._typeList = this.GetList('vornTypeList')!;
    this.GetUIChild('ruleBtn')?.onClick(this, () => DlgMgr.fetchDlg(illustrationRuleDlg));
    this._typeList.setVirtual();
    this._typeList.setRenderer(this, this._showType);
    this._typeList.count = VornChooseMgr.me.vornDic.size;
    this._measureRows();
    this.scrollToVorn(true);
    this._showPopularity();
  }

  /** The vorn has been lit: its picture comes out of the dark. */
  playlighten(vornID: number): void {
    this._typeList.touchable = false;
    const cell = this._findPicture(vornID);
    const start = cell?.getChild('icon') ?? this._typeList;
    VornChooseMgr.me.event(VornChooseMgr.Event.NewVornLighten, start.localToGlobal(0, 0));
    // The window may have changed its shape meanwhile, and the list its place.
    if (!cell) {
      this._showPopularity();
      this.scrollToVorn();
      return;
    }
    const icon = cell.getChild('icon')!;
    const next = () => this.scrollToVorn();
    const lighten = () => {
      this._showPopularity();
      const { illustration, type } = TableServer.vornTable.getVorn(vornID)!;
      icon.icon = illustration;
      this._showLit(type, this._typeList.cellAt(this._rowOf(vornID))!);
      cell.getTransition('lighten')?.play({ done: Handler.create(this, next) });
    };
    cell.getTransition('disappear')?.play({ done: Handler.create(this, lighten) });
    cell.getChild('redPoint')!.visible = false;
    const middle = { x: cell.width / 2, y: cell.height / 2 };
    this.playParticle('digPartical', cell, middle, secondsOfSparks, null, 'follow');
  }

  /** Shows the next vorn that waits to be lit, or has a red packet to give. */
  scrollToVorn(isInit = false): void {
    this._typeList.touchable = true;
    const packets = redPacketSlot.use;
    const [packet] = packets.open ? packets.canGetRedPacketIds : [];
    const target = packet ?? VornChooseMgr.me.canLightenIds.at(0);
    if (target === undefined) return;
    const row = this._rowOf(target);
    if (isInit) this._typeList.scrollToCell(row);
    else this._typeList.scroll!.setPosY(this._topOf(row), true);
  }

  /** The vorn's red packet is settled. */
  hideRedPacketReminder(vornID: number): void {
    const marker = this._findPicture(vornID)?.getChild('redPacket');
    if (marker) marker.visible = false;
  }

  /** Points at the first picture that can be lit, if it is in view. */
  showGuidHand(): void {
    const first = VornChooseMgr.me.canLightenIds.at(0);
    if (first === undefined) return;
    this.hideGuidHand();
    this._hand = this.wrapUI(PointingHand, this._findPicture(first)?.getChild('hand') ?? null);
    this._hand?.show();
  }

  hideGuidHand(): void {
    this._hand?.hide();
    this._hand = this.unwrapUI(this._hand);
  }

  private _showPopularity(): void {
    this.SetText('popularity', ttt('图鉴提供人气值：{0}', String(VornChooseMgr.me.getAllLightenPopularity())));
  }

  // Rows.

  private _rowOf(vornID: number): number {
    const { vornTable } = TableServer;
    return vornTable.sortedVornTypes.indexOf(vornTable.getVornType(vornID));
  }

  private _findPicture(vornID: number): GComponent | null {
    const row = this._typeList.cellAt(this._rowOf(vornID))?.asCom;
    const level = TableServer.vornTable.getVornLevel(vornID);
    return row?.getChild('pictureList')?.asList?.cellAt(level - 1)?.asCom ?? null;
  }

  private _measureRows(): void {
    const row = this._typeList.getChildAt(0)?.asCom;
    const kind = row?.getController('typeCtr');
    if (!row || !kind) return;
    const { pageName } = kind;
    for (const page of ['normal', 'sp'] as const) {
      kind.pageName = page;
      this._rowHeight[page] = row.height;
    }
    kind.pageName = pageName;
  }

  private _topOf(row: number): number {
    const { sortedVornTypes } = TableServer.vornTable;
    const heightOf = (type: number, i: number) =>
      this._rowHeight[this._renderedRows.has(i) ? pageOf(type) : 'normal'] + this._typeList.gapY;
    return sortedVornTypes.slice(0, row).reduce((sum, type, i) => sum + heightOf(type, i), 0);
  }

  private _showType(index: number, cell: GObject): void {
    this._renderedRows.add(index);
    const type = TableServer.vornTable.sortedVornTypes[index];
    const isKnown = RpcServer.vornData.getVornTypeUnlock(type);
    this.SetText('typeName', isKnown ? TableServer.vornTable.getNameByType(type) : '？ ？ ？', cell);
    cell.asCom!.getController('typeCtr')!.pageName = pageOf(type);
    const levels = VornChooseMgr.me.vornDic.getValue(type)!;
    this._showLit(type, cell);
    const pictures = this.GetList('pictureList', cell)!;
    pictures.setRenderer(this, (i: number, picture: GObject) => this._showPicture(levels.getValue(i + 1)!, picture));
    pictures.count = levels.size;
  }

  /** How many of the row's pictures are lit. */
  private _showLit(type: number, row: GObject): void {
    const levels = VornChooseMgr.me.vornDic.getValue(type)!.values();
    const lit = levels.filter(({ id }) => VornChooseMgr.me.vornLightened(id)).length;
    this.SetText('lit', `${lit}/${levels.length}`, row);
  }

  // Pictures.

  private _showPicture(vorn: VornBase, cell: GObject): void {
    const { maxLevelDic } = VornChooseMgr.me;
    const isOwned = vorn.level <= (maxLevelDic.getValue(vorn.type) ?? 0);
    const isLit = isOwned && Boolean(VornChooseMgr.me.vornLightened(vorn.id));
    const waits = isOwned && !isLit;
    const { open: hasPackets } = redPacketSlot.use;
    cell.asCom!.getController('typeCtr')!.pageName = pageOf(vorn.type);
    this.SetIcon('badge', vorn.badge, cell);
    this.SetIcon('icon', isLit ? vorn.illustration : vorn.silhouette, cell);
    this.GetUIChild('redPoint', cell)!.visible = waits && !hasPackets;
    this.GetUIChild('redPacket', cell)!.visible = waits && hasPackets;
    const open = () => this._openDetails(vorn);
    cell.clearClick().onClick(this, isOwned ? open : tellUnowned);
  }

  private _openDetails(vorn: VornBase): void {
    this.hideGuidHand();
    if (!DlgMgr.getDlg(VornParticularDlg)) DlgMgr.fetchDlg(VornParticularDlg, (dlg) => dlg.setVorn(vorn));
  }
}

const pageOf = (type: number) => (TableServer.vornTable.isSpecialVorn(type) ? 'sp' : 'normal');

const tellUnowned = () => MessageTip.popLittleTip(ttt('尚未解锁'));
