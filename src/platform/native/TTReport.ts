/*
 * Turns game events into flat records and passes them to `NativeFuncCaller`. The ad and item
 * methods take their details as tuples, which `_sendAd` and `_sendItem` unpack into named fields;
 * `_withLevel` then puts the player's level in front, and `_send` hands the result on. Steps of
 * the start skip the level, so they don't touch `playerSlot`.
 */
import { playerSlot } from '../services';
import { NativeFuncCaller } from './NativeFuncCaller';

/** Names of the events, as the shell's analytics know them. */
export const TTReports = {
  login: 'gt_log_in',
  startUp: 'gt_start_up',
  advRequest: 'gt_ad_request',
  advSend: 'gt_ad_send',
  advClick: 'gt_ad_button_click',
  advShow: 'gt_ad_show',
  guideReport: 'gt_guide',
  getItem: 'gt_get_item',
  costItem: 'gt_cost_item',
} as const;

/** What an ad was for. */
type AdDetails = [adType: string, adPosition: string | undefined, adReason: string | undefined, adReasonId: number];
/**
 * The labels are only for the reader: `_sendItem` unpacks by position, so both orders must change
 * together.
 */
type ItemDetails = [itemType: string, itemName: string, method: string | undefined, itemNum: number];

/** Events for the analytics inside the native shell. Elsewhere they go nowhere, so everybody may send them. */
export class TTReport {
  private static _me: TTReport | null = null;

  static get me(): TTReport {
    TTReport._me ??= new TTReport();
    return TTReport._me;
  }

  loginReport(): void {
    this._send(TTReports.login, this._withLevel({}));
  }

  /** One step of the start. */
  startUp(name: string): void {
    this._send(TTReports.startUp, { name });
  }

  advRequest(...details: AdDetails): void {
    this._sendAd(TTReports.advRequest, details);
  }

  advSend(...details: AdDetails): void {
    this._sendAd(TTReports.advSend, details);
  }

  advClick(...details: AdDetails): void {
    this._sendAd(TTReports.advClick, details);
  }

  advShow(...details: AdDetails): void {
    this._sendAd(TTReports.advShow, details);
  }

  guideReport(guideID: unknown, guideName: string): void {
    this._send(TTReports.guideReport, this._withLevel({ guide_id: guideID, guide_name: guideName }));
  }

  getItem(...details: ItemDetails): void {
    this._sendItem(TTReports.getItem, details);
  }

  costItem(...details: ItemDetails): void {
    this._sendItem(TTReports.costItem, details);
  }

  /**
   * The parameter names become the keys of the record, so renaming one changes what is sent.
   */
  private _sendAd(event: string, [ad_type, ad_position, ad_reason, ad_reasonid]: AdDetails): void {
    this._send(event, this._withLevel({ ad_type, ad_position, ad_reason, ad_reasonid }));
  }

  private _sendItem(event: string, [item_type, item_name, method, item_num]: ItemDetails): void {
    this._send(event, this._withLevel({ item_type, item_name, method, item_num }));
  }

  private _withLevel(record: object): object {
    // The record is spread last, so a `lev` of its own would win over the player's level.
    return { lev: playerSlot.use.parkLevel(), ...record };
  }

  private _send(event: string, record: object): void {
    NativeFuncCaller.me.ttReport(event, record);
  }
}
