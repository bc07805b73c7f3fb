import { ItemBag } from '../../data/items/ItemBag';
import { toNumber } from '../../foundation/values';

export interface MailReward {
  itemId: number;
  num: number;
}

/** A mail as the server sends it. */
export interface ServerMail {
  ID: number | string;
  Title: string;
  Content: string;
  CreateTime: number;
  StartTime: number;
  /** 1: its rewards were taken. */
  Status?: number;
  /** Item id to amount. */
  Items?: Record<string, number> | null;
  Type?: string;
  /** The game has sent it itself. */
  isLocal?: boolean;
}

/** What the device keeps of a mail. */
type SavedMail = Pick<
  MailData,
  'id' | 'hasGained' | 'createTime' | 'startTime' | 'title' | 'content' | 'rewards' | 'isLocal'
>;

/** A mail in the player's mailbox. Times are seconds. */
export class MailData {
  id: number | string = 0;
  title = '';
  content = '';
  createTime = 0;
  startTime = 0;
  rewards: MailReward[] = [];
  /** Its rewards were taken, or it has none and was read. */
  hasGained = false;
  isLocal = false;

  static deserialize(saved: SavedMail): MailData {
    const { id, hasGained, createTime, startTime, title, content, rewards, isLocal } = saved;
    return Object.assign(new MailData(), { id, hasGained, createTime, startTime, title, content, rewards, isLocal });
  }

  static receive(mail: ServerMail): MailData {
    return Object.assign(new MailData(), {
      id: mail.ID,
      title: mail.Title,
      content: mail.Content,
      createTime: toNumber(mail.CreateTime),
      startTime: toNumber(mail.StartTime),
      hasGained: mail.Status === 1,
      isLocal: mail.isLocal === true,
      rewards: rewardsOf(mail),
    });
  }

  get hasReward(): boolean {
    return Boolean(this.rewards?.length);
  }

  serialize(): SavedMail {
    const { id, hasGained, createTime, startTime, title, content, rewards, isLocal } = this;
    return { id, hasGained, createTime, startTime, title, content, rewards, isLocal };
  }
}

/** What the game doesn't know, or can't count, isn't there. */
function rewardsOf({ Items }: ServerMail): MailReward[] {
  return Object.entries(Items ?? {})
    .map(([id, num]) => ({ itemId: Number(id), num }))
    .filter(({ itemId, num }) => ItemBag.me.getItemBase(itemId) && Number.isInteger(num) && num > 0);
}
