/*
 * Shows one collectible on its card and lets the player pay pieces to raise it. onRefresh stores
 * the id, and everything else looks up level, price and status by it at the moment of use, so a
 * card must be refreshed before it is asked or pressed. A raise books price and new level
 * together, then draws the card again and invalidates the collection's notify node.
 */
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import type { CollectionBase } from '../../data/tables/CollectionTable';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { ListItemWrapper } from '../../ui/widgets/ListWrapper';
import { CollectionMgr, CollectionStatus } from '../CollectionMgr';

/** The card of one collectible: what it does, and how many more pieces its next level takes. */
export class CollectionItemWrapper extends ListItemWrapper<readonly CollectionBase[]> {
  /**
   * 0 until the first refresh.
   */
  private _id = 0;

  override onInit(): void {
    this.GetUIChild('upgradeBtn')!.onClick(this, this._raise);
  }

  /** The collectible's rows, from level 0 up. */
  override onRefresh([{ id }]: readonly CollectionBase[]): void {
    // Has to be set before _showStatus, which reads price and pieces by it.
    this._id = id;
    const level = RpcServer.vornData.getCollectionLevel(id);
    const { desc, quality } = CollectionMgr.me.getCurCollectionBase(id);
    const { name, icon, cfg } = ItemBag.me.fetchItemBase(id);
    this.SetText('title', name);
    this.SetText('desc', desc);
    this.SetText('lvTxt', level > 0 ? `LV.${level}` : '');
    this.SetIcon('icon', cfg.icon2 ?? icon);
    this.GetUIChild('icon')!.greyed = level === 0;
    // At level 0 the page stays 0, whatever quality the current row names.
    this.rootComponent.getController('qltyCtrl')!.page = level > 0 ? quality : 0;
    this._showStatus(CollectionMgr.me.getCollectionStatus(id));
  }

  /** Whoever is led through the game finds a first collectible here. */
  bindToGuide(): void {
    this.bindGuide(Cfg.GuideUIID.firstCollect, this.GetUIChild('upgradeBtn')!);
  }

  /**
   * Active means level 0 with enough pieces in the bag. One that can be raised from a higher level
   * is Upgrade and doesn't count.
   */
  get canBeActivated(): boolean {
    return CollectionMgr.me.getCollectionStatus(this._id) === CollectionStatus.Active;
  }

  private _showStatus(status: CollectionStatus): void {
    this.GetUIChild('new')!.visible = status === CollectionStatus.Active;
    const page = this.rootComponent.getController('c1')!;
    // Leaves early, since titles has no entry for this status.
    if (status === CollectionStatus.Nothing) {
      page.pageName = 'showProgress';
      const progress = this.GetProgress('progress')!;
      progress.titleMode = 'valueOfMax';
      progress.max = CollectionMgr.me.getLevelUpgradeCost(this._id);
      progress.value = ItemBag.me.getItemNum(this._id);
      return;
    }
    page.pageName = 'showUpgradeBtn';
    const button = this.GetButton('upgradeBtn')!;
    button.title = titles[status]();
    button.greyed = status === CollectionStatus.Full;
  }

  private _raise(): void {
    const { _id: id } = this;
    const status = CollectionMgr.me.getCollectionStatus(id);
    // A grey button still answers: at the top level a press brings this tip, and the next line
    // ends it. With too few pieces nothing happens at all.
    if (status === CollectionStatus.Full) MessageTip.popLittleTip(titles[status]());
    if (status !== CollectionStatus.Active && status !== CollectionStatus.Upgrade) return;
    // The level rises before setBuffUp, which tells listeners about the buff; in the other order
    // they could still read the old level.
    const mark = () => {
      RpcServer.vornData.setCollectionLevel(id, RpcServer.vornData.getCollectionLevel(id) + 1);
      CollectionMgr.me.setBuffUp(id);
    };
    // The price is worked out here, before mark raises the level, so it is that of the step being
    // paid. If the booking fails, the card stays as it is.
    if (!book({ pay: [{ id, num: CollectionMgr.me.getLevelUpgradeCost(id) }], mark })) return;
    // Uses the status from before the booking, which tells a first activation from a later raise.
    const effect = status === CollectionStatus.Active ? 'digPartical' : '20';
    const icon = this.GetUIChild('icon')!;
    const middle = { x: icon.width / 2, y: icon.height / 2 };
    this.playParticle(effect, icon, middle, undefined, null, 'track')?.adjustUIScale();
    this.internalRefresh();
    NotifyMgr.me.invalidNode(NotifyNodeID.collection);
  }
}

/**
 * Functions, so that the text is looked up when it is shown and not when the module loads.
 */
const titles = {
  [CollectionStatus.Full]: () => ttt('已满级'),
  [CollectionStatus.Upgrade]: () => ttt('升  级'),
  [CollectionStatus.Active]: () => ttt('激  活'),
};
