import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import type { UiList } from '../../kit/UiList';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { guideProgressSlot } from '../../park/services';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { CollectionItemWrapper } from './CollectionItemWrapper';

/** The shelf of collectibles: a card for each that there is, found or not. */
export class CollectionDlg extends DlgBase {
  private _list!: UiList;

  constructor() {
    super('CollectionDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }

  override OnInit(): void {
    this.adaptFringe();
    this.dock(UIDocker.Dock.Left);
    this._list = this.GetList('list')!;
    this.adaptBanner(this._list);
    const cards = TableServer.collectionTable.collectionDic.values().map((rows, i) => {
      const card = this.wrapUI(CollectionItemWrapper, this._list.takeCell())!;
      card.refresh(rows, i);
      return card;
    });
    if (!guideProgressSlot.use.checkGuideDone(Cfg.GuideName.Collect)) this._leadTo(cards);
  }

  /** The first one that can be put up has to be in view: the guide points at it. */
  private _leadTo(cards: CollectionItemWrapper[]): void {
    const first = cards.find(({ canBeActivated }) => canBeActivated);
    if (!first) return;
    this._list.scrollToCell(first.index);
    first.bindToGuide();
  }
}
