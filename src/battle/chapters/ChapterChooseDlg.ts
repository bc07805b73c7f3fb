import { ItemBag } from '../../data/items/ItemBag';
import { ChapterBase } from '../../data/tables/BattleTable';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot } from '../../ui/services';
import { UIDocker } from '../../ui/UIDocker';
import { ListItemWrapper, ListWrapper } from '../../ui/widgets/ListWrapper';
import { BattleMgr } from '../BattleMgr';
import { ChapterEndDlg } from '../view/ChapterEndDlg';
import { BattleRuleDlg } from './BattleRuleDlg';

/** From one card to the next, and from a card's left edge to its middle. */
const card = { gap: 271, middle: 133 };

const CardState = { passed: 0, current: 1, locked: 2, coming: 3 } as const;

const isBeginner = () => guideSlot.use.checkIsGuiding(Cfg.GuideName.Battle);

/** The chapters, which players know as leagues. The present one leads to its next fight. */
export class ChapterChooseDlg extends DlgBase {
  constructor() {
    super('ChapterChooseDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    BattleMgr.me.revertData();
    const list = this.GetList('list')!;
    this.wrapUI(ListWrapper<ChapterBase>, list, ChapterItemWrapper, [
      ...TableServer.battleTable.getChapters(),
      new ChapterBase(),
    ]);
    const middle = (BattleMgr.me.chapterId - 1) * card.gap + card.middle;
    if (list.scroll) {
      list.scroll.posX = middle - list.width / 2;
      list.scroll.dragEnabled = !isBeginner();
    }
    this.GetButton('ruleBtn')?.onClick(this, () => DlgMgr.fetchDlg(BattleRuleDlg));
    const { unpaidChapter } = BattleMgr.me;
    if (unpaidChapter) DlgMgr.fetchDlg(ChapterEndDlg, (dlg) => dlg.setChapter(unpaidChapter));
    BattleMgr.me.hasClickBattle = true;
    NotifyMgr.me.invalidNode(NotifyNodeID.battle);
  }
}

class ChapterItemWrapper extends ListItemWrapper<ChapterBase> {
  private _chapter!: ChapterBase;

  override onInit(): void {
    this.root.onClick(this, this._open);
  }

  override onDestroy(): void {
    this.root.offClick(this, this._open);
  }

  override onRefresh(chapter: ChapterBase, index: number): void {
    this._chapter = chapter;
    if (index === 0 && isBeginner()) this.bindGuide(Cfg.GuideUIID.startChapter, this.root);
    const { id, levelCount } = chapter;
    const { chapterId, levelProgress } = BattleMgr.me;
    const state = stateOf(chapter);
    this.rootComponent.getController('state')!.page = state;
    if (state === CardState.coming) return;
    this.SetText('chapterId', String(id));
    if (id < chapterId) this.SetText('n3', `${levelCount}/${levelCount}`);
    if (id === chapterId) {
      this.SetText('n3', `${levelProgress}/${levelCount}`);
      this._showPromise(chapter);
    }
  }

  /** Who may take part, and what there is to win. */
  private _showPromise({ vaildFights, rewards }: ChapterBase): void {
    this.SetText('n20', ttt('出场战力  {0}', vaildFights));
    for (const [i, suffix] of ['', '2'].entries()) {
      const reward = rewards[i];
      this.SetIcon(`rewardIcon${suffix}`, reward ? ItemBag.me.fetchItemBase(reward.id).icon : '');
      this.SetText(`rewardNum${suffix}`, reward ? `+${reward.num}` : '');
    }
  }

  private _open(): void {
    const { levelCount, levels } = this._chapter;
    const { levelProgress } = BattleMgr.me;
    const refusals = {
      [CardState.coming]: ttt('敬请期待'),
      [CardState.passed]: ttt('该联赛已完成，请挑战更高级联赛'),
      [CardState.locked]: ttt('该联赛未解锁'),
      [CardState.current]: levelProgress >= levelCount ? ttt('今日已通关此章节') : '',
    };
    const refusal = refusals[stateOf(this._chapter)];
    if (refusal) {
      MessageTip.popLittleTip(refusal);
      return;
    }
    DlgMgr.closeDlg(ChapterChooseDlg);
    BattleMgr.me.startBattle(levels[levelProgress]);
  }
}

function stateOf({ id }: ChapterBase): (typeof CardState)[keyof typeof CardState] {
  const { chapterId } = BattleMgr.me;
  if (!id) return CardState.coming;
  if (id === chapterId) return CardState.current;
  return id < chapterId ? CardState.passed : CardState.locked;
}
