/*
 * Shows the talent trees with the player's points and lets the player take back what was spent.
 * Opening it builds the pages from the nodes that TalentMgr holds, and the point counter follows
 * the item bag. A reset runs from the question through the promotion to the refund, and stops at
 * the first step that fails.
 */
import { book, credit } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { BtnType, MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import { ChapterChooseDlg } from '../chapters/ChapterChooseDlg';
import { TalentState } from './kinds';
import { TalentMgr } from './TalentMgr';
import { TalentPageBuilder } from './TalentPageBuilder';
import { TalentRuleDlg } from './TalentRuleDlg';

/** The talents of the three battle types, a page each. */
export class TalentDlg extends DlgBase {
  constructor() {
    super('TalentDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    const builder = new TalentPageBuilder(this);
    const { pages } = this.rootComponent.getController('page')!;
    for (const [i, style] of Cfg.BattleCfg.talentBgs.entries()) {
      // Battle types count from 1, the backgrounds and controller pages from 0: the first
      // background goes with type 1, `page1` and `pages[0]`.
      const battleType = i + 1;
      const roots = TalentMgr.me.getRootNodeByType(battleType);
      const page = this.GetUIComp(`page${battleType}`, null);
      if (roots && page) this.fillPage('page', pages[i], () => builder.generateNodeTree(roots, page, style));
    }
    this._showPoints();
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._showPoints);
    this.GetButton('revertBtn')?.onClick(this, this._askRevert);
    this.GetButton('goBtn')?.onClick(this, this._goToBattles);
    this.GetButton('ruleBtn')?.onClick(this, () => DlgMgr.fetchDlg(TalentRuleDlg));
  }

  override OnClose(): void {
    // The nodes belong to TalentMgr and outlive the dialog, so they must let go of its views; a
    // later reset would otherwise refresh closed ones.
    TalentMgr.me.traverseAll((node) => {
      node.nodeUI = null;
    });
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }

  private _showPoints(): void {
    this.GetTextField('n16')
      ?.setVar('count', String(ItemBag.me.getItemNum(ItemBag.TalentPoint)))
      .flushVars();
  }

  private _goToBattles(): void {
    this.Close();
    DlgMgr.fetchDlg(ChapterChooseDlg);
  }

  private _askRevert(): void {
    // Asked first, so that nobody goes through a promotion with nothing to get back.
    if (!TalentMgr.me.hasActivated) {
      MessageTip.popLittleTip(ttt('还没有激活的天赋'));
      return;
    }
    const promote = Cfg.FreePromoteCfg.TalentRevert;
    // Only picks the look of the button; `execute` is given the promotion, not this way.
    const isVideo = FreePromote.me.getNextPromoteWay(promote) === FreePromoteWay.Adv;
    const revert = () => {
      FreePromote.me.execute(promote).then((result) => {
        // With any other result levels and points stay as they are.
        if (result === FreePromoteResult.Success) revertTalents();
      });
    };
    MessageBox.popOK(
      ttt('确定要观看一次视频并重置所用技能点吗？'),
      null,
      ttt('重置'),
      this,
      revert,
      null,
      true,
      isVideo ? BtnType.Advideo : BtnType.Share,
      null,
      true,
    );
  }
}

/** Gives back all points that were spent. */
function revertTalents(): void {
  let refund = 0;
  TalentMgr.me.traverseAll((node) => {
    // A talent that can't be activated has no level to pay back, and true ends the walk below a
    // single one.
    if (node.state === TalentState.cant) return true;
    // Has to come before the level is cleared. Costs of 1, 2 and 4 at level 2 give back 1 + 2 = 3.
    refund += node.costs.slice(0, node.level).reduce((sum, cost) => sum + cost, 0);
    node.level = 0;
    // Parents are visited before their children, so their levels are already 0 when a child works
    // out its state.
    node.refreshState();
    node.nodeUI?.refreshUI();
    return false;
  });
  if (refund) credit(book({ gain: [RewardVO.item(ItemBag.TalentPoint, refund)] }));
}
