/*
 * Runs the roster tab: a virtual list of explorers, hiring, and a firing mode with a filter by
 * quality. ExploreMgr supplies the idle and working explorers, rosterCells lays them out as cells,
 * and the list draws these through reusable item wrappers. Changes to explorers and finished
 * expeditions lead to a full refresh, which also ends the firing mode and clears the selection.
 * The selected ids live here; the items read and toggle them, and FireDlg receives them on
 * confirmation.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { ExploreData, type ExplorerVO } from '../../data/records/ExploreData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { arrays } from '../../foundation/ferrun/arrays';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import type { UiButton } from '../../kit/UiButton';
import type { UiList } from '../../kit/UiList';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { UVec2 } from '../../ui/UVec2';
import { ExploreMgr } from './ExploreMgr';
import { ExplorerItemWrapper } from './ExplorerItemWrapper';
import { ExplorerUpgradeDlg } from './ExplorerUpgradeDlg';
import { FireDlg } from './FireDlg';
import { type RosterCell, rosterCells } from './rosterCells';

/** All explorers of the player: here they are hired and let go. */
export class ExplorerListWrapper extends UIWrapperBase {
  private _list!: UiList;
  private _qualityList!: UiList;
  private _hireBtn!: UiButton;
  private _columns = 1;
  /**
   * Replaced together with _working by _refresh; firing and the quality filter work on this list,
   * so explorers who are out are never picked by the filter.
   */
  private _idle: ExplorerVO[] = [];
  private _working: ExplorerVO[] = [];
  private _cells: RosterCell[] = [];
  /** By the id of the cell that they fill: cells are used again. */
  private readonly _items = new FastDict<ExplorerItemWrapper>();

  private _isFiring = false;
  /**
   * Holds ids without duplicates: both ways of adding check for an id first.
   */
  private _selected: number[] = [];
  /**
   * The qualities whose filter is switched on. Single taps on explorers don't change it.
   */
  private _qualities: number[] = [];
  private _isQualityShown = false;

  /** Whether the player chooses who is to go. */
  get isFiring(): boolean {
    return this._isFiring;
  }

  /** The ids of those who are to go. */
  get selectedExplorers(): readonly number[] {
    return this._selected;
  }

  override onInit(): void {
    // The list needs its provider, renderer and column count before _refresh draws into it.
    this._initList();
    this._qualityList = this.GetList('quaList')!;
    this._fillQualities();
    this._press('fireBtn', this._beginFiring);
    this._press('qualitySelecteBtn', () => this._showQualities(!this._isQualityShown));
    this._press('hideQuaListBtn', () => this._showQualities(false));
    this._press('confirmBtn', this._confirmFiring);
    this._press('cancelBtn', this._cancelFiring);
    this._hireBtn = this._press('hireBtn', this._hire);
    this.bindNode(NotifyNodeID.explorerHireBtn, this._hireBtn, new UVec2(1, 10, 0, -10));
    this.bindGuide(Cfg.GuideUIID.employBtn, this._hireBtn);
    this._showLetters(ItemBag.InviteLetter);
    this._refresh();
    // The event reports items of other kinds as well; _showLetters ignores those that aren't
    // invite letters.
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._showLetters);
    this.addEvent(RpcServer.exploreData, ExploreData.Event.ExplorerChange, this._refresh);
    this.addEvent(ExploreMgr.me, ExploreMgr.Event.ExploreFinished, this._refresh);
  }

  /** Answers whether that explorer is to go now. */
  toggleSelected(id: number): boolean {
    const isSelected = !this._selected.includes(id);
    if (isSelected) this._selected.push(id);
    else arrays.remove(this._selected, id);
    return isSelected;
  }

  private _press(name: string, act: () => void): UiButton {
    return this.GetButton(name)!.onClick(this, act);
  }

  private _turn(controller: string, page: string): void {
    this.rootComponent.getController(controller)!.pageName = page;
  }

  // The list.

  private _initList(): void {
    this._list = this.GetList('explorerList')!;
    this._list.setVirtual();
    // A cell with a url of its own is drawn from that; the others use the list's default cell.
    this._list.setProvider(this, (index) => this._cells[index].url ?? this._list.cellAddress);
    this._list.setRenderer(this, this._showCell);
    const { width, gapX, cellWidth } = this._list;
    // A row of n cells has n - 1 gaps, so one gap is added to the width before dividing. With
    // width 640, gap 10 and cells of 150, 650 / 160 gives 4 columns, which take up 630.
    this._columns = Math.floor((width + gapX) / (cellWidth + gapX));
  }

  private _showCell(index: number, cell: GObject): void {
    const { explorer } = this._cells[index];
    // Not every cell stands for an explorer; such a cell has nothing to fill in.
    if (!explorer) return;
    // A cell seen before keeps its wrapper and just gets the new explorer; a new wrapper for each
    // drawing would pile up on the same cell.
    const known = this._items.getValue(cell.id);
    if (known) known.resetExplorer(explorer);
    else this._items.setValue(cell.id, this.wrapUI(ExplorerItemWrapper, cell, explorer, this));
  }

  private _refresh(): void {
    // Comes first because the lists are about to change: selected ids may no longer be there, and
    // _draw leaves out working explorers while the firing mode is on.
    this._resetFiring();
    this._hireBtn.getController('isFirst')!.pageName = this._isHireFree ? 'first' : 'notFirst';
    [this._idle, this._working] = ExploreMgr.me.getSortedExplorersParts();
    const hasExplorers = this._idle.length + this._working.length > 0;
    this._turn('ctrl', hasExplorers ? '有探索者' : '无探索者');
    if (hasExplorers) this._draw();
  }

  /** While explorers are chosen to go, those who are out aren't shown. */
  private _draw(): void {
    // Needs _idle, _working and _isFiring to be up to date, as the provider and the renderer read
    // the cells made here by index.
    this._cells = rosterCells(this._idle, this._isFiring ? [] : this._working, this._columns);
    this._list.count = this._cells.length;
  }

  // Hiring.

  private get _isHireFree(): boolean {
    return RpcServer.exploreData.explorerHireTimesToday === 0;
  }

  private _showLetters(item: number): void {
    if (item === ItemBag.InviteLetter) this.SetText('invitationNum', String(ItemBag.me.getItemNum(item)));
  }

  private _hire(): void {
    // The first hire of a day costs nothing; later ones take one invite letter.
    const pay = this._isHireFree ? [] : [{ id: ItemBag.InviteLetter, num: 1 }];
    let explorer: ExplorerVO;
    const mark = () => {
      const { exploreData } = RpcServer;
      // Counted before the draw, because the new explorer's id and the place in the reserved list
      // come from this number. With 2 free starters, the first hire makes it 3, and 3 - 2 - 1 = 0
      // picks the first reserved explorer.
      exploreData.explorerHireTimes += 1;
      exploreData.explorerHireTimesToday += 1;
      explorer = ExploreMgr.me.randomExplorer();
      exploreData.setExplorer(explorer);
    };
    if (!book({ pay, mark })) {
      MessageTip.popLittleTip(ttt('{0}不足', ttt(ItemBag.me.fetchItemBase(ItemBag.InviteLetter).name)));
      return;
    }
    Stat.track(Stat.TrackName.ExploreHireBtn);
    // Relies on mark having run by the time book answers true, since that is where the explorer is
    // set.
    DlgMgr.fetchDlg(ExplorerUpgradeDlg, (dlg) => dlg.fillData(explorer));
    NotifyMgr.me.invalidNode(NotifyNodeID.explorerHireBtn);
  }

  // Letting explorers go.

  private _resetFiring(): void {
    this._isFiring = false;
    this._turn('fireCtrl', '正常');
    this._qualityList.selectedIndex = -1;
    this._isQualityShown = false;
    // Hides the filter at once, without the reverse animation that _showQualities plays.
    this._setQualitiesVisible(false);
    this._qualities = [];
    // A new array, so one handed out earlier isn't emptied under its holder.
    this._selected = [];
  }

  private _beginFiring(): void {
    if (!this._idle.length) {
      MessageTip.popInfoTip(ttt('空闲探索者才可以解雇哦'));
      return;
    }
    // Set before drawing, because both the choice of cells and the look of each item depend on it.
    this._isFiring = true;
    this._turn('fireCtrl', '解雇');
    this._draw();
  }

  private _cancelFiring(): void {
    this._resetFiring();
    this._draw();
  }

  private _confirmFiring(): void {
    if (!this._selected.length) {
      MessageTip.popLittleTip(ttt('请选择要删除的探索者'));
      return;
    }
    const { highLv } = Cfg.ExploreCfg;
    // Counts the selected explorers at or above the configured quality; FireDlg gets this number
    // along with the ids.
    const high = this._idle.filter(({ id, quality }) => this._selected.includes(id) && quality >= highLv);
    DlgMgr.fetchDlg(FireDlg, (dlg) => dlg.setExplorer(this._selected, high.length));
  }

  // The filter that chooses all explorers of a quality.

  private _fillQualities(): void {
    this._qualityList.returnAll();
    for (const { level } of Cfg.ExploreCfg.quality) {
      const button = this._qualityList.takeCell().asButton!;
      button.getController('qualityCtrl')!.page = level - 1;
      // Buttons taken from the list may have been used before, so an older handler is removed
      // first.
      button.clearClick().onClick(this, () => this._toggleQuality(level));
    }
  }

  private _showQualities(isShown: boolean): void {
    // Asking for the present state does nothing, so the animation isn't played twice.
    if (isShown === this._isQualityShown) return;
    this._isQualityShown = isShown;
    const pop = this.GetTransition('pop')!;
    if (isShown) {
      // Made visible before the animation starts, or it would play on hidden parts.
      this._setQualitiesVisible(true);
      pop.play();
    } else {
      // The closing button goes at once, while the list and its background stay until the reverse
      // animation is done.
      this.GetUIChild('hideQuaListBtn')!.visible = false;
      pop.playReverse({ done: Handler.create(this, this._setQualitiesVisible, [false]) });
    }
  }

  private _setQualitiesVisible(isVisible: boolean): void {
    for (const name of ['quaList', 'quaListBg', 'hideQuaListBtn']) this.GetUIChild(name)!.visible = isVisible;
  }

  /**
   * Switches a whole quality on or off among the idle explorers. With ids 4 and 7 of that quality
   * and 4 and 9 selected, switching on gives 4, 9, 7; switching off leaves 9, so an explorer
   * tapped by hand goes too if the quality matches.
   */
  private _toggleQuality(quality: number): void {
    const place = this._list.scroll!.posY;
    const ids = this._idle.filter((explorer) => explorer.quality === quality).map(({ id }) => id);
    const others = this._selected.filter((id) => !ids.includes(id));
    if (this._qualities.includes(quality)) {
      arrays.remove(this._qualities, quality);
      this._selected = others;
    } else {
      this._qualities.push(quality);
      this._selected.push(...ids.filter((id) => !this._selected.includes(id)));
    }
    this._draw();
    // Drawing again sets the list's count, so the scroll position read at the start is put back to
    // keep the player's place.
    this._list.scroll!.posY = place;
  }
}
