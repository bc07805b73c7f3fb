/*
 * Passes what park and visitors ask for on to the event manager and the reward window. The manager
 * is fetched inside each call, not on loading, because making it needs a standing park.
 */
import type { RandomEvents } from '../../park/services';
import { CustomerCryScene } from '../customer/bubbles/CustomerCryScene';
import { RandomEventMgr } from './RandomEventMgr';
import { EventRewardType, RandomEventRewardDlg } from './RandomEventRewardDlg';

/** What happens by chance, as park and visitors see it. */
export const randomEvents: RandomEvents = {
  randomEvents: () => RandomEventMgr.me.randomEvents,
  // Listeners get no details and have to read `randomEvents` again.
  onChange: (caller, listener) => void RandomEventMgr.me.on(RandomEventMgr.Events.change, caller, listener),
  explain({ rewardID: id, rewardNum: num, title }, content) {
    RandomEventRewardDlg.Show({ id, num }, null, EventRewardType.Tell, title, content);
  },
  shareDeadTime: () => RandomEventMgr.me.urgentShareInfo?.deadTime ?? null,
  offerForShare({ rewardID: id, rewardNum: num, title, content }, done) {
    RandomEventRewardDlg.Show({ id, num }, done, EventRewardType.Share, title, content);
  },
  completeShareEvent: () => void RandomEventMgr.me.completeShareEvent(),
  // Closing the window books the reward, and `closed` then hears true.
  showReward({ rewardID: id, rewardNum: num, title, contentSave }, closed) {
    RandomEventRewardDlg.Show({ id, num }, closed, EventRewardType.Claim, title, contentSave);
  },
  strayHabitat: () => RandomEventMgr.me.vornErrorInfo?.targetHabitat ?? null,
  // Drops the answer, so the caller does not learn of a wrong vorn or habitat.
  saveErrorVorn: (vornID, habitatID) => void RandomEventMgr.me.saveErrorVorn(vornID, habitatID),
  cryingChild: () => RandomEventMgr.me.cryCustomerInfo,
  placeCryingChild(child) {
    RandomEventMgr.me.cryCustomerInfo = child;
  },
  showCryingChild: (node) => void node.addComponent(CustomerCryScene),
  saveCryingChild: () => RandomEventMgr.me.saveCryCustomer(),
  offerReward(reward, done, tips, freePromote) {
    // Without `tips` both texts are undefined, which brings in the window's defaults for a special
    // guest.
    RandomEventRewardDlg.Show(reward, done, EventRewardType.Promote, tips?.title, tips?.content, freePromote);
  },
  countDiamondVisitor() {
    RandomEventMgr.me.todayDiamondGetTime += 1;
  },
  countItemVisitor(index) {
    const times = RandomEventMgr.me.todayItemGetTimes;
    // Stores a new record: { 0: 2 } with index 1 becomes { 0: 2, 1: 1 }.
    RandomEventMgr.me.todayItemGetTimes = { ...times, [index]: (times[index] ?? 0) + 1 };
  },
};
