/*
 * Plays the settings dialogs and gift codes against a server whose replies the tests give by hand.
 * Before each test a game starts at level 2 and both kinds of tips are caught in one list, so that
 * a test can compare what the player was told with what was sent, stored or mailed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { GameDataKey } from '../../foundation/storageKeys';
import { UiInput } from '../../kit/UiInput';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, playAgain, read } from '../../park/dialogs/fixture';
import { PlatformType } from '../../platform/host';
import { Platform } from '../../platform/Platform';
import { SoundMgr } from '../../platform/SoundMgr';
import { open } from '../../sidegames/fixture';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { pursue } from '../fixture';
import { ServerSide } from '../mail/fixture';
import { MailMgr } from '../mail/MailMgr';
import { CallUsDlg } from './CallUsDlg';
import { CDKMgr } from './CDKMgr';
import { GameInfoDlg } from './GameInfoDlg';
import { SettingDlg } from './SettingDlg';

let server: ServerSide;
let tips: string[];

function begin(level = 2): void {
  pursue(level);
  watch();
}

/** What is watched of the game that has just started: its questions to the server, and its tips. */
function watch(): void {
  server = new ServerSide();
  // Both kinds of tips land in the same list in the order they come, so the last entry is the
  // latest word to the player, whichever kind it was.
  const note = (text: string | null) => void tips.push(String(text));
  vi.spyOn(MessageTip, 'popTip').mockImplementation(note);
  vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(note);
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Emptied here and not in watch, so tips from before a restart within a test stay in the list.
  tips = [];
  begin();
});

afterEach(() => vi.restoreAllMocks());

// The gift is split at its dashes: the first part holds the rewards, the second is the mail's
// text, and "no more" is dropped. The refusal shows that marks are escaped while the braces stay
// as they are.
it.each([
  ['a gift', { Gift: '5:3,2:10-{0} thanks-no more' }, '奖励已通过邮箱发送，请注意查收', true],
  ['no gift', { Gift: '' }, '无效兑换码', false],
  ['a refusal', { ErrCode: '<b>{0}' }, '&lt;b&gt;{0}', false],
  ['silence', null, '网络故障，请稍后重试', false],
])('a code that brings %s', (_, reply, tip, isUsed) => {
  CDKMgr.me.testCDKey(' Code');
  // The first question is still open, so this one gets only the tip about waiting, and the server
  // hears of one request. The leading space is sent along, as codes aren't trimmed.
  CDKMgr.me.testCDKey(' Code');
  server.answer(reply);
  expect([tips, server.news]).toEqual([['兑换中...', tip], [['wx/wallet/reqPackageGift', { id: ' Code' }]]]);
  const mails = MailMgr.me.mailArray.map(({ title, content, rewards }) => [title, content, rewards]);
  // The gift names item 5 before item 2, but the mail lists item 2 first.
  const rewards = [
    { itemId: 2, num: 10 },
    { itemId: 5, num: 3 },
  ];
  expect(mails).toEqual(isUsed ? [['礼包码奖励', '{0} thanks', rewards]] : []);
  // Also after the next start.
  playAgain(2);
  // The new ServerSide has heard nothing yet, so its news counts only what is asked after the
  // restart.
  watch();
  CDKMgr.me.testCDKey(' Code');
  // A used code is turned down from the stored list without a request. One that failed isn't
  // stored, so it is asked about again.
  expect([tips.at(-1) === '当前兑换码已使用！', server.news.length]).toEqual([isUsed, isUsed ? 0 : 1]);
});

it('a code in other letters pays once', () => {
  // Each reply answers one request, so the number of replies also tells how many questions a code
  // should cause.
  const redeem = (code: string, ...replies: Record<string, unknown>[]) => {
    CDKMgr.me.testCDKey(code);
    for (const reply of replies) server.answer(reply);
    return [tips.at(-1), MailMgr.me.mailArray.length];
  };
  // A reply without a gift but with another spelling makes CDKMgr try that spelling. "code " thus
  // needs two replies, and "CODE" is what gets stored. "Code" needs one, as its spelling is then
  // found among the used codes, and "CODE" itself needs none.
  const spelling = { Gift: '', Code: 'CODE' };
  expect([
    redeem('code ', spelling, { Gift: '5:3', Code: 'CODE' }),
    redeem('Code', spelling),
    redeem('CODE'),
    redeem('cod', { Gift: '' }),
  ]).toEqual([
    ['奖励已通过邮箱发送，请注意查收', 1],
    ['当前兑换码已使用！', 1],
    ['当前兑换码已使用！', 1],
    ['无效兑换码', 1],
  ]);
});

it('takes a code as soon as the park’s level allows it', () => {
  const redeem = () => {
    const dlg = open(SettingDlg);
    find(dlg, 'cdkBtn').asButton!.fireClick();
    return tips.pop();
  };
  // Level 2 passes the dialog's check, so the complaint about the empty input comes from CDKMgr.
  // At level 1 the dialog answers itself.
  expect(redeem()).toBe('兑换码不能为空');
  begin(1);
  expect(redeem()).toBe('达到2级才能使用兑换码');
});

it('turns music and sounds on and off together', () => {
  SoundMgr.musicOpened = true;
  // Unequal at first, to show that one press brings sounds in line with music.
  SoundMgr.soundOpened = false;
  const dlg = open(SettingDlg);
  const press = (path: string) => {
    const button = find(dlg, path).asButton!;
    button.fireClick();
    return [button.selected, SoundMgr.musicOpened, SoundMgr.soundOpened, SoundMgr.vibrateOpened];
  };
  expect([press('musicBtn/btn'), press('musicBtn/btn'), press('vibrateBtn/btn')]).toEqual([
    [false, false, false, true],
    [true, true, true, true],
    [false, true, true, false],
  ]);
});

it('tells the support what it wants to know, and copies it where the host can', () => {
  const copy = vi.spyOn(Platform.inst, 'copy2clipboard').mockReturnValue(true);
  const shown = open(GameInfoDlg);
  // On the host that the tests start with, texts can't be copied, so the hint is shown instead of
  // the button.
  expect(read(shown, 'copyBtn', 'n0')).toEqual(['-', '长按上面的文字就能复制']);
  const info = find(shown, 'info').asTextInput!;
  const { text } = info;
  expect(text).toMatch(/^\nOpenID: \nunique\nTime: \n[\d.]+ [\d:]+\nDelay: \n[\d.]+$/);
  info.text = 'changed';
  // Setting the text doesn't count as typing here; the event stands for the player's input and
  // makes the dialog put its text back.
  info.event(UiInput.INPUT);
  expect(info.text).toBe(text);
  shown.Close();
  pass(1);
  // The host has to change before the dialogs open, because they ask canCopy only in OnInit.
  vi.spyOn(Platform, 'type', 'get').mockReturnValue(PlatformType.WX);
  find(open(GameInfoDlg), 'copyBtn').asButton!.fireClick();
  find(open(CallUsDlg), 'copyBtn').asButton!.fireClick();
  expect(copy.mock.calls.map(([words]) => words)).toEqual([
    expect.stringContaining('OpenID: \nunique'),
    expect.stringMatching(/^\d+$/),
  ]);
  expect(StorageEntry.remote.getValue(GameDataKey.CallUsDlgOpened)).toBe(true);
});
