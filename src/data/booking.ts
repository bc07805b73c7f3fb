import { StorageEntry } from '../link/store/StorageEntry';
import { ItemBag } from './items/ItemBag';
import { ItemUse } from './items/ItemUse';
import { type Credit, PendingCredits, pay } from './PendingCredits';
import { Reward } from './Reward';
import { RpcServer } from './records/RpcServer';
import { RewardType, RewardVO } from './rewards';

export interface Booking {
  /** Nothing is booked unless the player has all of it. Parts of a money bag count as coins. */
  pay?: readonly Credit[];
  gain?: readonly RewardVO[];
  /** Writes down what has happened, so that it can't happen again for nothing. */
  mark?: () => void;
}

/** What came of a booking. Flights and popups take it from here; `credit` is for what nobody shows. */
export type Receipt = readonly Gain[];

/**
 * Books whatever a player pays and gets. The role data are one record and stored whole: what changes in this one call is kept
 * together or lost together, whenever the game ends, and the server soon hears of it. So no price, prize or mark waits for a
 * film, a flight or a button; these only show what was booked. Answers nothing when the price can't be paid.
 */
export function book(booking: Booking & { pay?: undefined }): Receipt;
export function book(booking: Booking): Receipt | null;
export function book({ pay: price = [], gain = [], mark }: Booking): Receipt | null {
  if (!price.every(canPay)) return null;
  for (const cost of price) take(cost);
  const receipt = gain.flatMap((reward, place) => {
    return isPack(reward)
      ? ItemUse.draw(reward.id, reward.number).map((content) => new Gain(content, place, true))
      : new Gain(Reward.inCoins(reward), place);
  });
  mark?.();
  StorageEntry.remote.saveSoon();
  return receipt;
}

export function credit(receipt: Receipt): void {
  for (const gain of receipt) gain.credit();
}

/** A reward that was booked. It counts as soon as it has been shown, and in any case when the game starts again. */
export class Gain extends RewardVO {
  private _note: string | null;

  constructor(
    { id, number, type, log }: RewardVO,
    /** Which of the booked rewards it comes from: a pack can hold several. */
    readonly place: number,
    readonly isFromPack = false,
  ) {
    super(id, number, type, log);
    this._note = PendingCredits.note(type === RewardType.Item ? { id, num: number } : { id, num: number, type });
  }

  /** Puts it where it belongs, once. `housed` is for the camera: it runs when a vorn has its habitat, before it moves in. */
  credit(housed?: () => void): void {
    const note = this._note;
    this._note = null;
    if (note === null) return;
    PendingCredits.take(note);
    pay({ id: this.id, num: this.number, type: this.type }, housed);
  }
}

/** Stamina has an effect, too, but holds nothing else. */
function isPack({ id, type }: RewardVO): boolean {
  return type === RewardType.Item && id !== ItemBag.PowerId && Boolean(ItemBag.me.getItemBase(id)?.useFunc);
}

function canPay({ id, num, type }: Credit): boolean {
  if (type === RewardType.Fossil) return RpcServer.vornData.getFossilNum(id) >= num;
  return id === ItemBag.PowerId ? RpcServer.powerData.curPower >= num : ItemBag.me.checkItem(id, num, false);
}

function take({ id, num, type }: Credit): void {
  if (type === RewardType.Fossil) RpcServer.vornData.addFossilNum(id, -num);
  else if (id === ItemBag.PowerId) RpcServer.powerData.usePower(num);
  else ItemBag.me.removeItem(id, num);
}
