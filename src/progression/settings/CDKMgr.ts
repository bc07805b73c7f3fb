import { GameDataKey } from '../../foundation/storageKeys';
import { languageSlot, ttt } from '../../foundation/text';
import { escapeMarks } from '../../kit/richText';
import { BGAsk } from '../../link/BGAsk';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import type { WebReqItem } from '../../platform/WebReqItem';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { MailMgr } from '../mail/MailMgr';

/** Gift codes: the server says what a code holds, and a mail brings it. */
export class CDKMgr {
  private static _me: CDKMgr | null = null;

  private _isAsking = false;
  /** The codes that this player has used. */
  private _used: readonly string[] = StorageEntry.remote.getValue(GameDataKey.Cdkeys, []);

  static get me(): CDKMgr {
    CDKMgr._me ??= new CDKMgr();
    return CDKMgr._me;
  }

  /** Takes the code as it was typed. Little tips tell what comes of it. */
  testCDKey(code: string): void {
    if (this._isAsking) MessageTip.popLittleTip(ttt('兑换中...'));
    else if (!code) MessageTip.popLittleTip(ttt('兑换码不能为空'));
    else if (this._used.includes(code)) MessageTip.popLittleTip(ttt('当前兑换码已使用！'));
    else {
      this._isAsking = true;
      BGAsk.rpc(WebAPI.CDKEYs.Verify, { id: code }).then((reply) => {
        this._isAsking = false;
        const { Gift, Code } = reply.data ?? {};
        // Only as the server writes it a code pays, so that each does so once, in whatever letters it is typed.
        if (!Gift && Code && Code !== code) this.testCDKey(Code);
        else MessageTip.popLittleTip(this._redeem(code, reply));
      });
    }
  }

  /** Answers what the player is told. */
  private _redeem(code: string, { success, data }: WebReqItem): string {
    // What others have written is shown as it is: it may hold braces and marks.
    if (data?.ErrCode) return escapeMarks(languageSlot.use.translate(String(data.ErrCode)));
    if (!success) return ttt('网络故障，请稍后重试');
    if (!data?.Gift) return ttt('无效兑换码');
    sendGift(data.Gift);
    this._used = [...this._used, code];
    StorageEntry.remote.setValue(GameDataKey.Cdkeys, this._used);
    return ttt('奖励已通过邮箱发送，请注意查收');
  }
}

/** A gift reads "id:amount,id:amount-text of the mail". */
function sendGift(gift: string): void {
  const [list, content = ''] = gift.split('-');
  const rewards = list.split(',').map((reward) => {
    const [itemId, num] = reward.split(':').map((part) => Number.parseInt(part, 10));
    return { itemId, num };
  });
  MailMgr.me.sendLocalMail(
    ttt('礼包码奖励'),
    languageSlot.use.translate(content),
    rewards.filter(({ itemId, num }) => itemId > 0 && num > 0),
  );
}
