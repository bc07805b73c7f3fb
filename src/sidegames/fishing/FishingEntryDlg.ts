/*
 * Presents one water and starts a run on it. `show` opens the screen and `setData` fills it for a
 * level, setting up the start button only if the player's level is high enough. A press on it
 * takes up an unfinished run if there is one; otherwise it asks for a ticket, opens the board, and
 * books the ticket together with the start of the run.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Rect } from '../../foundation/Rect';
import { ttt } from '../../foundation/text';
import { FollowRule } from '../../kit/follow';
import { Stat } from '../../link/Stat';
import { VornScene } from '../../park/habitat/VornScene';
import { Scene } from '../../scene/Scene';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { FishingChooseDlg } from './FishingChooseDlg';
import { FishingDlg } from './FishingDlg';
import { FishingMgr } from './FishingMgr';
import { levelCfg } from './FishingPools';
import { FishingRun } from './FishingRun';

/** One of the waters: the holy vorn whose bones lie in it, what else there is to catch, and the way out onto it. */
export class FishingEntryDlg extends DlgBase {
  private _vorn: VornScene | null = null;

  constructor() {
    super('FishingEntryDlg');
  }

  /** `opened` runs once the screen is there. */
  static show(lv: number, opened?: () => void): void {
    DlgMgr.fetchDlg(FishingEntryDlg, (dlg) => {
      dlg.setData(lv);
      opened?.();
    });
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.bindGuide(Cfg.GuideUIID.startFish, this.GetButton('fishingBtn')!);
    this._showTickets();
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._showTickets);
  }

  override OnClose(): void {
    this._vorn?.node.dispose();
    this._vorn = null;
  }

  setData(lv: number): void {
    const species = FishingMgr.me.getSpVornCfgByLv(lv);
    const water = levelCfg(lv);
    if (!species || !water) return;
    // The unlock level itself is enough: with `unlock` 30, level 30 opens the water and level 29
    // doesn't.
    const isOpen = Player.level >= species.unlock;
    this.rootComponent.getController('ctrl')!.pageName = isOpen ? '解锁' : '未解锁';
    // Drops the handler of an earlier `setData`, which would otherwise still start a run on the
    // former water.
    const start = this.GetButton('fishingBtn')!.clearClick();
    if (isOpen) start.onClick(this, this._handleFishingBtn, [lv]);
    else this.SetText('level', ttt('需要等级：{0}', species.unlock));
    this._showVorn(water.specialVornId);
    this._showRewards(water.showRwardID);
  }

  private _showTickets(): void {
    this.SetText('ticketNum', String(ItemBag.me.getItemNum(ItemBag.FishingTicket)));
  }

  private _showVorn(id: number): void {
    // Removes the vorn of an earlier call, so that two never stand here. Whatever is added to
    // `OnClose` therefore runs on each `setData` too.
    this.OnClose();
    const row = TableServer.vornTable.getVorn(id)!;
    // The loader only lends its place and size; the vorn itself is drawn by a scene of its own.
    const { x, y, width, height } = this.GetLoader('vorn')!;
    const zone = { vornZone: new Rect(x, y, width, height) };
    const vorn = VornScene.create(new Scene(this.rootComponent).root, row, zone, Cfg.AICfg.ParticularVorn.SM0);
    vorn.setLocalPosition(x, y);
    // It looks towards the water.
    vorn.sceneNpc.anim.setScale(-row.modelScale, row.modelScale);
    // It isn't part of the screen's package, which keeps all else in the middle when the window changes its shape.
    new FollowRule(vorn.node.sprite, this.rootComponent, { y: 'middle' });
    this._vorn = vorn;
  }

  private _showRewards(ids: readonly number[]): void {
    const list = this.GetList('list')!;
    list.returnAll();
    for (const id of ids) {
      // Each id must be that of a reward row or a fossil. A fossil without a row comes with one
      // picture and an empty title.
      const { icon, name } = FishingMgr.me.getRewardCfg(id)!;
      const cell = list.takeCell();
      this.SetIcon('icon', icon[_Math.random_range_int(0, icon.length)], cell);
      this.SetText('title', name, cell);
    }
  }

  private _handleFishingBtn(lv: number): void {
    // One at a time: it would take the place of the other, and that was paid for.
    const left = FishingRun.unfinished;
    // Comes before the ticket check, as going on costs nothing. The run keeps its own water, even
    // if another one was pressed.
    if (left) {
      DlgMgr.closeDlg(FishingChooseDlg);
      FishingDlg.resume(left);
      this.Close();
      return;
    }
    const ticket = ItemBag.FishingTicket;
    if (!ItemBag.me.hasItem(ticket)) {
      MessageTip.popLittleTip(ttt('{0}数量不足', ItemBag.me.fetchItemBase(ticket).name));
      return;
    }
    Stat.track(`${Stat.TrackName.FishingEntryBtn}_${lv}`);
    DlgMgr.closeDlg(FishingChooseDlg);
    // Booking waits for the board, because `mark` puts the fishes on it; until then no ticket is
    // spent.
    DlgMgr.fetchDlg(FishingDlg, (board) => {
      const mgr = FishingMgr.me;
      const mark = () => {
        // The count covers the runs on all waters and is read before it goes up: after 4 runs,
        // water 1 looks for `level1_5`. Without such a layout, `putFishes` draws by chance.
        board.putFishes(lv, Cfg.FishingLevelCustomCfg[`level${lv}_${mgr.fishingCount + 1}`]);
        mgr.fishingCount += 1;
        mgr.fishingCountToday += 1;
      };
      book({ pay: [{ id: ticket, num: 1 }], mark });
      // `FishingMgr` refreshes the reminder by itself only when tickets are added, so spending one
      // has to be reported here.
      NotifyMgr.me.invalidNode(NotifyNodeID.fishBtn);
    });
    this.Close();
  }
}
