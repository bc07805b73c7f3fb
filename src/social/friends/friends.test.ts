/*
 * Runs the invitation manager and its dialog against a simulated server, with a short ladder and
 * two daily rewards in place of the real tables. Friends come either as answers to the manager's
 * questions or as pushes through `come`, and time passes when `frameClock` is stepped. The tests
 * then click the dialog's real buttons and compare its texts, the player's items and the stored
 * progress.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { ShareUtil } from '../../link/ShareUtil';
import { find, read } from '../../park/dialogs/fixture';
import { flyPlainly } from '../../park/home/fixture';
import { functionSlot } from '../../park/services';
import { Platform } from '../../platform/Platform';
import { pursue } from '../../progression/fixture';
import { ServerSide } from '../../progression/mail/fixture';
import { open } from '../../sidegames/fixture';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { InviteFriendsDlg } from './InviteFriendsDlg';
import { InviteFriendsMgr } from './InviteFriendsMgr';

const { DiamondId: diamond, FishingTicket: ticket } = ItemBag;
const step = (needNew: number, ...rewards: [rewardId: number, num: number][]) => ({
  needNew,
  rewards: rewards.map(([rewardId, num]) => ({ rewardId, num })),
});
const people = (count: number) => Array.from({ length: count }, (_, i) => ({ OpenID: `${i}` }));

let server: ServerSide;
const mgr = () => InviteFriendsMgr.me;
const counts = () => [mgr().invitedFriends.length, mgr().todayReapShareCount, mgr().todayInviteMeCount];
/** So many friends, and so many who came today. */
function come(friends: number, today = 0): void {
  // The ladder looks at the first list, the daily rewards at the second. Each push replaces its
  // list, so `come(0)` also takes away the friends from before.
  server.push('InviteNew', people(friends));
  server.push('DailyInvite', people(today));
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(MessageTip, 'popTip').mockImplementation(() => {});
  pursue(14);
  functionSlot.fill(RpcServer.funcData);
  flyPlainly(1);
  // The ladder asks for 1 and 2 friends in the first tier and for 5 in the second, so that four
  // friends finish one tier without reaching the next step.
  Object.assign(Cfg.InviteFriendsCfg, {
    TypeNum: 2,
    Bronze: [step(1, [diamond, 20], [99999, 1]), step(2, [ticket, 2])],
    Sliver: [step(5, [diamond, 50])],
    rewards: [
      { num: 1, items: { id: diamond, num: 3 } },
      { num: 3, items: { id: ticket, num: 4 } },
    ],
  });
  // Has to exist before the manager, whose constructor already asks for the three lists.
  server = new ServerSide();
  mgr();
});

afterEach(() => vi.restoreAllMocks());

it('asks the server again and again, and keeps what it knows when there is no answer', () => {
  server.answer({ InviteNew: people(2) });
  server.answer({ DailyInvite: people(1) });
  // The entry with the empty `OpenID` is not counted, hence the last 1 below.
  server.answer({ DailyClick: [{ OpenID: '' }, { OpenID: 'a' }] });
  expect(counts()).toEqual([2, 1, 1]);
  // Read for its effect: the next reading holds only what was sent since.
  server.news;
  // The timer's period is in seconds, the clock steps in milliseconds.
  frameClock.step(Cfg.InviteFriendsCfg.synInvitePeopleTime * 1000);
  expect(server.news.filter(([path]) => path === 'wx/userData/get')).toEqual(
    ['InviteNew', 'DailyInvite', 'DailyClick'].map((name) => ['wx/userData/get', { Type: [name] }]),
  );
  // One for each of the three questions. Taken as empty lists, they would have set the counts to
  // 0.
  for (let i = 0; i < 3; i += 1) server.answer(null);
  expect(counts()).toEqual([2, 1, 1]);
});

describe('the screen', () => {
  const top = (dlg: InviteFriendsDlg) => [
    find(dlg, 'progressText').asTextField!.field.text,
    ...read(dlg, 'getBtn'),
    find(dlg, 'getBtn').enabled,
  ];
  const rowButton = (dlg: InviteFriendsDlg, i: number) =>
    dlg.GetList('inviteList')!.children[i].asCom!.getChild('getBtn')!.asButton!;

  it('pays step after step, as friends come', () => {
    const dlg = open(InviteFriendsDlg);
    expect(top(dlg)).toEqual(['已邀请好友 0/1', '领取', false]);
    const claim = () => find(dlg, 'getBtn').event('click');
    // Nobody has come yet, so `_claim` returns before it books.
    claim();
    come(4);
    // The first two clicks pay the steps for 1 and 2 friends; the third finds a step that needs 5
    // and pays nothing.
    for (let i = 0; i < 3; i += 1) claim();
    pass(2);
    expect([ItemBag.me.getItemNum(diamond), ItemBag.me.getItemNum(ticket), mgr().curGiftLevel]).toEqual([
      20,
      2,
      [1, 0],
    ]);
    expect(top(dlg)).toEqual(['已邀请好友 4/5', '领取', false]);
    come(5);
    claim();
    // With the ladder done the button is hidden and reads as "-", while the text stays at the last
    // step.
    expect([mgr().curGiftLevel, top(dlg).slice(0, 2)]).toEqual([
      [2, 0],
      ['已邀请好友 5/5', '-'],
    ]);
  });

  it('pays for today’s friends once a day', () => {
    const dlg = open(InviteFriendsDlg);
    come(0, 3);
    // Cells are used again when the list is filled anew.
    come(0, 3);
    const claim = (i: number) => rowButton(dlg, i).event('click');
    claim(1);
    // Finds the reward marked as claimed, so the tickets stay at 4.
    claim(1);
    pass(1);
    const has = () => [ItemBag.me.getItemNum(diamond), ItemBag.me.getItemNum(ticket)];
    expect([has(), mgr().checkGeted(0), mgr().checkGeted(1)]).toEqual([[0, 4], false, true]);
    // One day. Yesterday's claim no longer counts, but neither do yesterday's invitations: the
    // next click pays nothing until the server has told of today's, and then 4 + 4 tickets make 8.
    frameClock.step(86_400_000);
    claim(1);
    expect(has()).toEqual([0, 4]);
    come(0, 3);
    claim(1);
    expect(has()).toEqual([0, 8]);
  });

  it('asks at once who has come when an invitation was sent', () => {
    // A share that succeeds without `isAdv`: the dialog asks the server for its three lists and
    // adds no placeholder.
    vi.spyOn(ShareUtil, 'share').mockImplementation((_1, _2, caller, done) => done?.call(caller, true, {}));
    const dlg = open(InviteFriendsDlg);
    server.news;
    find(dlg, 'inviteBtn').asButton!.fireClick();
    expect(vi.mocked(ShareUtil.share).mock.calls[0].slice(0, 2)).toEqual([Cfg.ShareCards.inviteNew, 'inviteNew']);
    expect(server.news).toHaveLength(3);
  });

  it('counts a video in place of the share as a friend, until the server tells who has come', () => {
    const share = vi.spyOn(ShareUtil, 'share');
    const dlg = open(InviteFriendsDlg);
    const invite = (success: boolean) => {
      // Replaces one call only, so that each invitation has its own outcome: a video that was
      // broken off adds nobody, a finished one adds one friend.
      share.mockImplementationOnce((_1, _2, caller, done) => done?.call(caller, success, { isAdv: true }));
      find(dlg, 'inviteBtn').asButton!.fireClick();
      return top(dlg)[0];
    };
    expect([invite(false), invite(true)]).toEqual(['已邀请好友 0/1', '已邀请好友 1/1']);
    // An empty list is an answer too, and removes the placeholder.
    come(0);
    expect(top(dlg)[0]).toBe('已邀请好友 0/1');
  });
});

it('shows a red dot until the screen was opened today, and for whatever can be claimed', () => {
  // Each value follows one change: not yet opened, opened, one invitation followed, its reward
  // claimed, one friend for the ladder, a phone, and sharing closed.
  const seen = [mgr().refreshReminder()];
  open(InviteFriendsDlg);
  seen.push(mgr().refreshReminder());
  come(0, 1);
  seen.push(mgr().refreshReminder());
  mgr().setGeted(0);
  seen.push(mgr().refreshReminder());
  come(1);
  seen.push(mgr().refreshReminder());
  // For one reading only, so that the last value comes from `occluded` and not from the phone.
  vi.spyOn(Platform, 'isIOS', 'get').mockReturnValueOnce(true);
  seen.push(mgr().refreshReminder());
  vi.spyOn(ShareUtil, 'occluded', 'get').mockReturnValue(true);
  seen.push(mgr().refreshReminder());
  expect(seen).toEqual([true, false, true, false, true, false, false]);
});
