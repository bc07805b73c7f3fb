/*
 * Shows one talent with its effect and price, and raises it by a level against talent points. The
 * opener hands the node over through setTalentNode, and the other steps read it from there, so
 * that call must come before the button is pressed or the count of points changes. An upgrade
 * books the payment, brings the node's grid on the page up to date, and then either closes the
 * window or redraws its texts.
 */
import type { TalentPageStyle } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import { TalentState } from './kinds';
import type { TalentNode } from './TalentNode';
import { TalentNodeWrapper } from './TalentNodeWrapper';

const topLevelPage = 0;
/**
 * Looked up only below the top level: a talent at its top level is also in state has, so _refresh
 * asks for isMaxLevel first.
 */
const pages = { [TalentState.can]: 1, [TalentState.has]: 2, [TalentState.cant]: 3 };

/** What a talent does and costs, and the button that raises it. */
export class TalentUpgradeDlg extends DlgBase {
  private _node!: TalentNode;
  private _preview: TalentNodeWrapper | null = null;

  constructor() {
    super('TalentUpgradeDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    const button = this.GetButton('upgradeBtn')!;
    button.onClick(this, this._upgrade);
    this.bindGuide(Cfg.GuideUIID.talentUpgrade, button);
    // Points may change while the window is open; then only the count and the page of the price
    // follow, not the other texts.
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._showPoints);
  }

  setTalentNode(node: TalentNode, style: TalentPageStyle): void {
    this._node = node;
    // An earlier preview is let go first, so that a second call does not leave two wrappers on the
    // same grid.
    this._preview = this.unwrapUI(this._preview);
    // No line is given and node.nodeUI is left alone, so the grid on the page stays the node's
    // view and the preview is only a second picture of it.
    this._preview = this.wrapUI(TalentNodeWrapper, 'talentNodeGrid', style);
    this._preview?.setNode(node);
    this._refresh();
  }

  private _showPoints(): void {
    const points = ItemBag.me.getItemNum(ItemBag.TalentPoint);
    this.SetText('remainNum', String(points));
    // With a cost of 5, 4 points give page 1 and 5 points give page 0.
    this.rootComponent.getController('price')!.page = points < this._node.upgradeCost ? 1 : 0;
  }

  private _refresh(): void {
    const { desc, state, isMaxLevel, curFactor, nextFactor, upgradeCost } = this._node;
    this.SetText('desc', `${ttt(desc)}:`);
    // Before the first level this shows what that level would give, which is why the separate next
    // factor stays hidden until the talent is activated.
    this.SetText('curFactor', `${state === TalentState.can ? nextFactor : curFactor}%`);
    this.SetText('nextFactor', `${nextFactor}%`);
    this.SetText('costNum', String(upgradeCost));
    this._showPoints();
    for (const name of ['next', 'nextFactor']) {
      const part = this.GetUIChild(name);
      if (part) part.visible = state === TalentState.has && !isMaxLevel;
    }
    this._preview?.refreshUI();
    this.rootComponent.getController('state')!.page = isMaxLevel ? topLevelPage : pages[state];
  }

  private _upgrade(): void {
    const node = this._node;
    // A function, because the state is needed both before and after the booking.
    const nextState = () => node.childNodes[0]?.state;
    const { state: before, upgradeCost } = node;
    if (before === TalentState.cant || node.isMaxLevel) return;
    // Must be read before the booking, which raises the node and may open the child.
    const wasClosed = nextState() === TalentState.cant;
    // A false answer is taken as too few points: the tip appears and nothing on the page is
    // redrawn.
    if (!book({ pay: [{ id: ItemBag.TalentPoint, num: upgradeCost }], mark: () => node.upgrade() })) {
      MessageTip.popLittleTip(ttt('技能点不足'));
      return;
    }
    const view = node.nodeUI as TalentNodeWrapper | null;
    view?.refreshUI();
    // The test for a line also lets lightWay use nodeUI and line without checks of its own.
    const opensNext = wasClosed && nextState() === TalentState.can && Boolean(view?.line);
    if (opensNext) lightWay(node);
    if (node.level === 1) view?.celebrate();
    // The page has something to show.
    if (before === TalentState.can || opensNext) this.Close();
    else this._refresh();
  }
}

/** Light runs down to the next talents, and wakes them. */
function lightWay({ nodeUI, childNodes }: TalentNode): void {
  const line = nodeUI!.line!;
  // The way is lit at once, while the talents below keep their closed look until the light has run
  // down.
  line.getController('show')!.page = 1;
  const wake = () => {
    for (const child of childNodes) child.nodeUI?.refreshUI();
  };
  line.getTransition('t0')?.play({ done: Handler.create(null, wake) });
}
