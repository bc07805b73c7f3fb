import type { OccElement } from '../../world/tables/types';
import { AppSetting } from './AppSetting';
import { Cfg } from './Cfg';
import { noticeSlot } from './notices';
import { ttt } from './text';
import { Util } from './Util';
import { isNull } from './values';

/**
 * At which debug levels something is closed: "all", or a text with the levels, such as "0,1". Nothing set is open
 * everywhere; of a record its `debug` counts.
 */
export type OccludeRule = string | { debug?: OccludeRule | null; tips?: string } | null | undefined;

/** What a rule can do to a child of a dialog. */
export interface OccludedElement {
  visible: boolean;
  enabled: boolean;
  text: string | null;
}

/** Switches of the configuration that hide functions from review builds and the like. */
export class Occlude {
  static isOccluded(rule: OccludeRule): boolean {
    if (isNull(rule)) return false;
    if (typeof rule === 'object') return Occlude.isOccluded(rule.debug);
    return rule === 'all' || Util.parseInts(rule, true).includes(AppSetting.debugLevel);
  }

  static notOccluded(rule: OccludeRule): boolean {
    return !Occlude.isOccluded(rule);
  }

  /** Like `notOccluded`, and tells the player when it is closed. */
  static checkOpen(rule: OccludeRule): boolean {
    if (Occlude.notOccluded(rule)) return true;
    const tips = typeof rule === 'object' ? rule?.tips : null;
    noticeSlot.use.infoTip(tips ?? ttt('即将开放，敬请期待'));
    return false;
  }

  static checkClose(rule: OccludeRule): boolean {
    return !Occlude.checkOpen(rule);
  }

  /** The rules for the children of a dialog. */
  static getOccUIList(dialog: string): OccElement[] | undefined {
    const lists = Cfg.Occ?.UI;
    return lists && Object.hasOwn(lists, dialog) ? lists[dialog] : undefined;
  }

  static applyUIOcc(element: OccludedElement | null | undefined, rule: OccElement | null | undefined): void {
    if (!element || !rule || Occlude.notOccluded(rule)) return;
    const { op = 'hide', opPar = '' } = rule;
    if (op === 'hide' || op === 'show') element.visible = op === 'show';
    else if (op === 'disable' || op === 'enable') element.enabled = op === 'enable';
    else if (op === 'text') element.text = opPar;
    else console.warn('未知屏蔽操作：', op);
  }
}
