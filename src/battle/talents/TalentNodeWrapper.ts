import type { TalentPageStyle } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { TalentState } from './kinds';
import type { TalentNode, TalentNodeView } from './TalentNode';
import { TalentUpgradeDlg } from './TalentUpgradeDlg';

/** The talent to which the first guide leads. */
const guidedTalent = 1001;

/** How a state looks: which picture of the page's style lies below, and which of its colours the texts have. */
const looks = {
  [TalentState.cant]: { ground: 'cant', colour: 1, alpha: 1 },
  [TalentState.can]: { ground: 'can', colour: 0, alpha: 0.5 },
  [TalentState.has]: { ground: 'has', colour: 2, alpha: 1 },
} as const;

/** One talent on its page, or in the window that raises it. */
export class TalentNodeWrapper extends UIWrapperBase implements TalentNodeView {
  /** From its row to the next one; those of a pair share it. */
  line: GComponent | null = null;
  private _style!: TalentPageStyle;
  private _node!: TalentNode;

  override onInit(style: TalentPageStyle, line: GComponent | null = null): void {
    this._style = style;
    this.line = line;
    this.root.onClick(this, this._open);
  }

  override onDestroy(): void {
    this.root.offClick(this, this._open);
  }

  setNode(node: TalentNode): void {
    this._node = node;
    this.SetText('name', ttt(node.name));
    if (node.id === guidedTalent && node.nodeUI === this) this.bindGuide(Cfg.GuideUIID.firstTalent, this.root);
    this.refreshUI();
  }

  refreshUI(): void {
    const { state, level, maxLevel, icon, grayIcon, parentNodes } = this._node;
    const { ground, colour, alpha } = looks[state];
    const isReached = state !== TalentState.cant;
    this.SetIcon('n0', this._style[ground]);
    this.SetIcon('icon', isReached ? icon : grayIcon);
    this.SetText('progress', `${level}/${maxLevel}`);
    this._colour('name', this._style.titleColor[colour]);
    this._colour('progress', this._style.progressColor[colour]);
    for (const name of ['icon', 'progress']) {
      const part = this.GetUIChild(name);
      if (part) part.alpha = alpha;
    }
    const light = this.GetUIChild('n5');
    if (light) light.visible = state === TalentState.can;
    const way = parentNodes[0]?.nodeUI?.line?.getController('show');
    if (way) way.page = isReached ? 1 : 0;
  }

  /** For its first level. */
  celebrate(): void {
    this.playParticle('digPartical', 'effectNode', null, undefined, null, 'track');
  }

  private _colour(name: string, colour: string): void {
    const text = this.GetTextField(name);
    if (text) text.colour = colour;
  }

  private _open(): void {
    if (!this._node.isAready) {
      MessageTip.popLittleTip(ttt('敬请期待'));
      return;
    }
    DlgMgr.fetchDlg(TalentUpgradeDlg, (dlg) => dlg.setTalentNode(this._node, this._style));
  }
}
