import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { showGains } from '../../park/home/showGain';
import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { ExploreMgr } from './ExploreMgr';

/** Asks before explorers go for good, and says what is paid for them. */
export class FireDlg extends DlgBase {
  private _ids: number[] = [];
  /** In diamonds. */
  private _refund = 0;

  constructor() {
    super('FireDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('cancelBtn')!.onClick(this, this.Close);
    this.GetButton('confirmBtn')!.onClick(this, this._fire);
  }

  /** `highNum` of them are of a high quality; a single one tells by itself. */
  setExplorer(ids: readonly number[], highNum = 0): void {
    // The roster forgets its choice as soon as the first one has gone.
    this._ids = [...ids];
    const explorers = ids.map((id) => RpcServer.exploreData.getExplorer(id)).filter((ex) => ex !== undefined);
    const isSingle = ids.length === 1;
    const pages = this.rootComponent.getController('ctrl')!;
    pages.pageName = isSingle ? '单独' : highNum > 0 ? '批量高级' : '批量';
    if (isSingle) {
      this.SetText('nameTxt', ttt(ExploreMgr.me.getExplorerName(explorers[0])));
      this.SetText('lvlTxt', explorers[0].quality >= Cfg.ExploreCfg.highLv ? ttt('高级') : ttt('低级'));
    } else {
      this.SetText('exNum', ttt('{0}名', ids.length));
      this.SetText('highLvNum', ttt('{0}名高级探索者', highNum));
    }
    this._refund = explorers.reduce((sum, { quality }) => sum + ExploreMgr.me.getFireBack(quality), 0);
    this.SetText('moneyTxt', ttt('{0}钻石', this._refund));
  }

  private _fire(): void {
    const ids = this._ids;
    if (!ids.length) return;
    // A second tap finds nobody left to fire.
    this._ids = [];
    const gain = [RewardVO.item(ItemBag.DiamondId, this._refund)];
    const mark = () => {
      for (const id of ids) RpcServer.exploreData.removeExplorer(id);
    };
    showGains(book({ gain, mark }), [this.GetButton('confirmBtn')!]);
    this.Close();
  }
}
