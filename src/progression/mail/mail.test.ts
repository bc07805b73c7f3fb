/*
 * Plays the mail system against a scripted server, from the first request through paying and
 * deleting to the dialogs. Each test begins on a new device with an empty list. It then answers
 * the waiting requests or pushes messages, and reads the box and the item counts. Calling start
 * again within a test plays a restart: without arguments the device keeps its list, with true it
 * loses it, and the player's data stays in both cases. The server object is replaced at each
 * start, so answers and news belong to the latest one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { PersistentFields } from '../../link/store/PersistentFields';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, openScreens, play, read } from '../../park/dialogs/fixture';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { pass } from '../../ui/fixture';
import { ServerSide } from './fixture';
import type { ServerMail } from './MailData';
import { MailDetailDlg } from './MailDetailDlg';
import { MailDlg } from './MailDlg';
import { MailMgr } from './MailMgr';

/**
 * The names differ from the bag's own, as a purse is paid out in coins and never counted as an
 * item here.
 */
const { MoneyId: coin, DiamondId: diamond, MoneyBagId: purse, FishingTicket: ticket } = ItemBag;
/**
 * An item that is opened when it is paid, so the bag holds none of it afterwards.
 */
const pack = 16;

let server: ServerSide;

/**
 * The times follow from the ID, so mail 3 starts at 103, which is what the sync times below are
 * checked against. Whatever is in more wins over the defaults, as it is spread last.
 */
const mail = (ID: number, Items: Record<string, number> = {}, more: Partial<ServerMail> = {}): ServerMail => ({
  ...{ ID, Items, Title: `mail ${ID}`, Content: 'hello', CreateTime: 100 + ID, StartTime: 100 + ID, Status: 0 },
  ...more,
});
/**
 * Shortens the box to text in its present order, such as "3, gained" for a mail whose reward was
 * taken.
 */
const box = () => MailMgr.me.mailArray.map(({ id, hasGained }) => (hasGained ? `${id}, gained` : `${id}`));
const has = (...ids: number[]) => ids.map((id) => ItemBag.me.getItemNum(id));

/**
 * Cloned, because the game goes on writing to the same object and a snapshot has to stay as it
 * was.
 */
const deviceList = () => structuredClone(Reflect.get(PersistentFields, '_localPart'));

/** The game starts, with what this device and the player's data know; on a new device, that is the player's data alone. */
function start(isNewDevice = false, list = {}): void {
  // Without its root and the old manager, the game has to read everything again, as after a real
  // restart.
  Reflect.set(PersistentFields, '_root', null);
  if (isNewDevice) Reflect.set(PersistentFields, '_localPart', list);
  Reflect.set(MailMgr, '_me', null);
  // Has to come before the manager is used again: only handlers registered and requests sent after
  // this reach the new server.
  server = new ServerSide();
  MailMgr.me.requestMailData();
}

beforeEach(() => {
  // The odd and lost answers below may be logged, which would only clutter the output.
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  play();
  start(true);
});

afterEach(() => vi.restoreAllMocks());

describe('the list', () => {
  // Mail 2 is pushed first and so stays in front, though the answer brings it again after mail 1.
  // The null entry is skipped, and mail 3 counts as gained because of its Status of 1. The latest
  // start time, 103, is what the next request begins from.
  it('takes each mail once, and asks the next time for what came later', () => {
    server.push('NewMail', mail(2));
    server.answer({ Mail: [null as never, mail(1), mail(2), mail(3, {}, { Status: 1 })] });
    server.push('NewMail', mail(3));
    expect([box(), MailMgr.me.lastSyncTime]).toEqual([['2', '1', '3, gained'], 103]);
    // Nothing is answered after this restart, so the box can only come from the device.
    start();
    expect(box()).toEqual(['2', '1', '3, gained']);
    expect(server.news.at(-1)).toEqual(['wx/mail/sync', { StartTime: 103 }]);
  });

  // Mail 9 starts at 109, yet the next request still asks from 0. If a pushed mail moved that
  // time, the mails that the lost answer should have brought would never be asked for again.
  it('misses nothing when a mail comes by itself and the question for all gets lost', () => {
    server.answer(null);
    server.push('NewMail', mail(9));
    MailMgr.me.sendLocalMail('hi', '', []);
    start();
    expect(server.news.at(-1)).toEqual(['wx/mail/sync', { StartTime: 0 }]);
  });

  // None of these answers may move the sync time or stop local mails from getting their next
  // number. The last one has a mail whose time is no number; the check leaves open whether that
  // mail itself is listed.
  it.each([{}, { Mail: null }, { Mail: {} }, { Mail: '1' }, { Mail: [{ ID: 1, StartTime: 'soon' }] }])(
    'goes on with its own mails after an odd answer: %j',
    (answer) => {
      MailMgr.me.sendLocalMail('hi', '', []);
      server.answer(answer);
      MailMgr.me.sendLocalMail('hi', '', []);
      expect(box()).toEqual(expect.arrayContaining(['local_0', 'local_1']));
      start();
      expect(server.news.at(-1)).toEqual(['wx/mail/sync', { StartTime: 0 }]);
    },
  );

  // Item 99999 is unknown, -3 is negative and 0.5 is no whole number, so three of the five entries
  // drop out. Number-like keys of an object run in ascending order, which puts item 2 before item
  // 12.
  it('leaves out what the game doesn’t know or can’t count', () => {
    server.answer({ Mail: [mail(1, { 2: 5, 99999: 1, 5: -3, 1: 0.5, 12: 1 })] });
    expect(MailMgr.me.mailArray[0].rewards).toEqual([
      { itemId: 2, num: 5 },
      { itemId: 12, num: 1 },
    ]);
  });
});

describe('rewards', () => {
  // On the same device the list itself shows the mail as gained. A new device doesn't know the
  // mail until the server sends it, still with a Status of 0, and then the player's data alone
  // must mark it as gained. The diamonds stay at 5 throughout.
  it('are paid once, whatever the server sends again, and on whichever device', () => {
    server.answer({ Mail: [mail(1, { [diamond]: 5 })] });
    MailMgr.me.gainMail(MailMgr.me.mailArray[0]);
    start();
    expect(box(), 'before the server answers').toEqual(['1, gained']);
    start(true);
    server.push('NewMail', mail(2));
    expect(box()).toEqual(['2']);
    server.answer(null);
    start(true);
    server.answer({ Mail: [mail(1, { [diamond]: 5 })] });
    expect([box(), has(diamond)]).toEqual([['1, gained'], [5]]);
  });

  // Two device lists are kept, one from before the taking and one from after it, and each is later
  // paired with player's data that says the opposite.
  it('follow the player’s data, whatever the list of a device says', () => {
    server.answer({ Mail: [mail(1, { [diamond]: 5 })] });
    MailMgr.me.sendLocalMail('one', '', [{ itemId: diamond, num: 1 }]);
    const full = deviceList();
    const before = structuredClone(StorageEntry.remote.roleData);
    MailMgr.me.gainAllMail();
    const taken = deviceList();
    MailMgr.me.deleteAllMail();
    start();
    server.answer({ Mail: [] });
    // This list still holds both mails as untaken, but the player's data knows better: mail 1 is
    // gained, the local one is gone, and the diamonds stay at 5 + 1 = 6.
    start(true, full);
    expect([box(), has(diamond)], 'deleted on another device').toEqual([['1, gained'], [6]]);
    // Puts the player's data back to before the taking, while the device list says that both were
    // taken. Both mails must then be open again, or their rewards would be lost.
    for (const key of ['_pr_mail', '_pr_lclMail']) StorageEntry.remote.setValue(key, before[key]);
    start(true, taken);
    expect(box(), 'taken in a game that another has replaced').toEqual(['1', 'local_0']);
  });

  // Tickets add up over two mails to 100 + 50 = 150, and the coins are the worth of three purses
  // plus 7.
  it('of all mails come together; a bag is paid in coins, and a pack is opened', () => {
    const mails = [mail(1, { [ticket]: 100 }), mail(2, { [ticket]: 50, [purse]: 3, [coin]: 7, [pack]: 2 }), mail(3)];
    server.answer({ Mail: mails });
    const shown = MailMgr.me.refreshReminder();
    const coins = ItemBag.me.goldCoinPartToNum(3) + 7;
    MailMgr.me.gainAllMail();
    expect([shown, MailMgr.me.refreshReminder(), has(ticket, coin, pack)]).toEqual([true, false, [150, coins, 0]]);
    const relics = [401, 402, 403, 404, 405, 406].reduce((sum, id) => sum + ItemBag.me.getItemNum(id), 0);
    // The two packs give two relics in all, whichever of the six kinds they are. The first mail
    // must still list its own 100 tickets: adding up the total may not write into the mails.
    expect([relics, MailMgr.me.mailArray[0].rewards]).toEqual([2, [{ itemId: ticket, num: 100 }]]);
    expect(openScreens()).toBe('GeneralRewardMuchDlg');
    DlgMgr.traverse((dlg) => dlg.Close());
    pass(1);
    // With everything gained, a second call neither opens a screen nor pays again.
    MailMgr.me.gainAllMail();
    expect([openScreens(), has(ticket)]).toEqual(['', [150]]);
  });
});

describe('deleting', () => {
  // Deleting the first mail before it is gained does nothing, which is why it is still there to be
  // gained afterwards.
  it('takes away only what was gained, here and on the server', () => {
    MailMgr.me.sendLocalMail('one', '', [{ itemId: diamond, num: 1 }]);
    server.answer({ Mail: [mail(1), mail(2), mail(3, { [diamond]: 5 })] });
    const [own, first] = MailMgr.me.mailArray;
    MailMgr.me.deleteMail(first);
    // Reading the getter empties the log, so that only the requests from here on are compared.
    server.news;
    MailMgr.me.gainMail(first);
    MailMgr.me.gainMail(own);
    MailMgr.me.deleteAllMail();
    // One put carries both gains, and the delete request names only mail 1, since the server
    // doesn't know local mails. Matching loosely lets the put hold other data too, but the number
    // of requests must be exact.
    expect([box(), server.news]).toMatchObject([
      ['2', '3'],
      [
        ['wx/userData/put', { Data: { _pr_mail: { gainIds: [1, 'local_0'] } } }],
        ['/wx/mail/del', { MailID: [1] }],
      ],
    ]);
    MailMgr.me.deleteAllMail();
    expect(server.news).toEqual([]);
    // The deleted mail comes back from the server to a new device, and the gain id kept in the
    // player's data stops it from paying again.
    start(true);
    server.answer({ Mail: [mail(1, { [diamond]: 5 })] });
    expect(box(), 'the server still has it').toEqual(['1, gained']);
  });

  it('is asked for first', () => {
    server.answer({ Mail: [mail(1, {}, { Status: 1 }), mail(2)] });
    DlgMgr.fetchDlg(MailDlg);
    const dlg = DlgMgr.getDlg(MailDlg)!;
    // The button only opens a question, so both mails are still there until that is answered.
    find(dlg, 'deleteBtn').asButton!.fireClick();
    expect(box()).toHaveLength(2);
    find(DlgMgr.getDlg(MessageBox)!, 'btn').asButton!.fireClick();
    expect([box(), dlg.GetList('list')!.count]).toEqual([['2'], 1]);
  });

  // Both buttons must change at once with the taking, with no time passing in between.
  it('turns grey what there is nothing left to do for', () => {
    server.answer({ Mail: [mail(1, { [diamond]: 5 })] });
    DlgMgr.fetchDlg(MailDlg);
    const [take, clear] = ['getBtn', 'deleteBtn'].map((name) => find(DlgMgr.getDlg(MailDlg)!, name).asButton!);
    expect([take.enabled, clear.enabled]).toEqual([true, false]);
    take.fireClick();
    expect([take.enabled, clear.enabled]).toEqual([false, true]);
  });
});

it('shows a letter as it was written, with what lies in it, and takes or deletes it', () => {
  // Tags, a placeholder and an ampersand: the letter must show these signs as they are and not
  // read them as markup or fill them in.
  const Content = '<b>{0}</b> & more';
  server.answer({ Mail: [mail(1, { [purse]: 3, [coin]: 500, [ticket]: 2 }, { Content })] });
  DlgMgr.fetchDlg(MailDlg);
  const list = DlgMgr.getDlg(MailDlg)!.GetList('list')!;
  const isRead = () => list.cellAt(0)!.asCom!.getController('gain')!.page;
  list.cellAt(0)!.event('click');
  const letter = DlgMgr.getDlg(MailDetailDlg)!;
  const coins = String(ItemBag.me.goldCoinPartToNum(3) + 500);
  // Three kinds of items need just two places, because the purses are turned into coins and added
  // to the 500. Deleting isn't offered while the reward is untaken.
  expect(read(letter, 'title', 'content', 'Reward1/numTxt', 'Reward2/numTxt', 'Reward3', 'Button_Delete')).toEqual([
    ...['mail 1', Content, coins, '2', '-', '-'],
  ]);
  find(letter, 'Button_Gain').asButton!.fireClick();
  // The second press must not pay again, so the tickets stay at 2.
  find(letter, 'Button_Gain').asButton!.fireClick();
  pass(1);
  expect([has(ticket), isRead()]).toEqual([[2], 1]);
  list.cellAt(0)!.event('click');
  find(DlgMgr.getDlg(MailDetailDlg)!, 'Button_Delete').asButton!.fireClick();
  pass(1);
  expect([box(), read(DlgMgr.getDlg(MailDlg)!, 'getBtn')]).toEqual([[], ['-']]);
});

// Six gifts are more than the letter has places for, so the right edge of the fourth is measured
// against that of the paper.
it('keeps the gifts of a letter on its paper, also when there are more than it has room for', () => {
  server.answer({ Mail: [mail(1, { [coin]: 1, [diamond]: 1, 4: 1, [ticket]: 1, 12: 1, 14: 1 })] });
  MailDetailDlg.pop(MailMgr.me.mailArray[0]);
  const [paper, last] = ['panel', 'Reward4'].map((name) => find(DlgMgr.getDlg(MailDetailDlg)!, name));
  expect(last.x + last.width).toBeLessThan(paper.x + paper.width);
});
