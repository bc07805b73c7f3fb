import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { parkTargetSlot, shopSlot } from '../../data/services';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { Stat } from '../../link/Stat';
import { StorageEntry } from '../../link/store/StorageEntry';
import { PlatformType } from '../../platform/host';
import { Platform } from '../../platform/Platform';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { guideSlot } from '../../ui/services';
import { functionSlot, randomEventSlot } from '../services';
import { VornPark } from '../VornPark';
import { openHome } from './fixture';
import { MainDlg } from './MainDlg';
import { MoreListDlg } from './MoreListDlg';
import { giftSlot, type HomeDoors, homeDoorSlot, redPacketSlot } from './services';
import { TopDlg } from './TopDlg';

let home: MainDlg;
/** The screens that were asked for. */
let opened: string[];

/**
 * Each of these doors records its own name when it is used. A test that leads through another door
 * has to add it here.
 */
const doors: (keyof HomeDoors)[] = ['digLevels', 'mail', 'missions', 'newYear', 'redPacket', 'sevenDays'];

function open(): MainDlg {
  DlgMgr.fetchDlg(MainDlg);
  return DlgMgr.getDlg(MainDlg)!;
}

function press(name: string, parent?: string): void {
  home.GetButton(name, parent)!.fireClick();
}

beforeEach(() => {
  // Keeps expected error output out of the test run; `restoreAllMocks` gives the console back
  // after each test.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  opened = [];
  homeDoorSlot.fill(Object.fromEntries(doors.map((door) => [door, () => opened.push(door)])));
  openHome();
  home = open();
});
afterEach(() => vi.restoreAllMocks());

// Both buttons are barred while the guide runs, yet the press on the mission button is still
// tracked. Once the slot is emptied, the same presses open their screens.
it('stands still while guides run', () => {
  const track = vi.spyOn(Stat, 'track');
  redPacketSlot.fill({ open: true, ticketNum: 5 });
  guideSlot.fill({ isGuiding: () => true, checkIsGuiding: (name) => name === Cfg.GuideName.Active });
  press('missionBtn');
  press('redPacketBtn', 'rightList');
  expect([opened, track.mock.calls]).toEqual([[], [[Stat.TrackName.MissionBtn]]]);
  guideSlot.fill(null);
  press('missionBtn');
  press('redPacketBtn', 'rightList');
  expect(opened).toEqual(['missions', 'redPacket']);
});

it('asks for the red packets’ tickets until the server tells them', () => {
  const ask = vi.fn();
  redPacketSlot.fill({ open: true, ticketNum: undefined, getTicketNumFromServer: ask });
  press('redPacketBtn', 'rightList');
  press('redPacketBtn', 'rightList');
  // Two presses make two requests, so an unanswered one does not block the next. The callback
  // handed to the last request then opens the screen without a further press.
  expect([opened, ask.mock.calls.length]).toEqual([[], 2]);
  ask.mock.lastCall![0]();
  expect(opened).toEqual(['redPacket']);
});

describe('the dig button', () => {
  it('leads to the levels while there is stamina, else to the shop', () => {
    const needItem = vi.fn();
    shopSlot.fill({ needItem });
    const { powerData } = RpcServer;
    const title = () => home.bottomComp.GetButton('digBtn')!.title;
    expect(title()).toBe(`${powerData.curPower}/${powerData.maxPower}`);
    press('digBtn', 'bottomPanel');
    // Uses up all the stamina, which turns the label from the amount into the time left.
    powerData.usePower(powerData.curPower);
    const wait = powerData.recoverRemainTime;
    expect(title()).toBe(TimeUtil.formatTime(wait, Cfg.MiniCfg.TimeFormat.MS, false));
    press('digBtn', 'bottomPanel');
    expect([opened, needItem.mock.calls]).toEqual([['digLevels'], [[ItemBag.PowerId]]]);
    // The label must follow the clock by itself here, as no stamina event comes in between.
    pass(61);
    expect(title()).toBe(TimeUtil.formatTime(wait - 61, Cfg.MiniCfg.TimeFormat.MS, false));
    powerData.addPower(1);
    // Two more seconds would let a timer that still runs write the countdown over the new amount.
    pass(2);
    expect(title()).toBe(`1/${powerData.maxPower}`);
  });
});

it('tells of a new part of the park, not of each building', () => {
  const tips = home.bottomComp.GetUIChild('parkTips')!;
  // It would build them.
  RpcServer.parkData.offAllCaller(VornPark.me);
  // The order matters: the tip stays on once it is shown, so building 7, which heads no area, has
  // to come before building 12, which does.
  const seen = [7, 12].map((index) => {
    RpcServer.parkData.event(ParkData.Event.BuildingUnlocked, index);
    return tips.visible;
  });
  expect(seen).toEqual([false, true]);
});

describe('the button of what happens in the park', () => {
  const happened = { rewardID: 2, rewardNum: 5, title: 'title', content: 'in {0}', contentSave: '' };
  const button = () => home.GetUIComp('randomBtn')!;

  it('counts down until it is too late to share', () => {
    let change = () => {};
    const offerForShare = vi.fn();
    const completeShareEvent = vi.fn();
    const randomEvents = vi.fn(() => [{ ...happened, id: 3 }]);
    // Fixed once, so that the time left shrinks as the clock moves on.
    const deadTime = TimeUtil.seconds + 62;
    // Keeps the listener instead of calling it, so that the test decides when the events change.
    const onChange = (caller: unknown, listener: () => void) => {
      change = () => listener.call(caller);
    };
    randomEventSlot.fill({ onChange, randomEvents, shareDeadTime: () => deadTime, offerForShare, completeShareEvent });
    // The home screen from `beforeEach` opened before this slot was filled and knows nothing of
    // its listener or dead time.
    home.Close();
    home = open();
    const time = () => button().getChild('time')!.text;
    // The steps add up: 62 seconds left, then 59, and after 93 seconds the label stops at zero
    // instead of going below it.
    const times = [0, 3, 90].map((seconds) => {
      pass(seconds);
      return time();
    });
    expect(times).toEqual(['01分02秒', '59秒', '00秒']);
    press('randomBtn');
    // The second argument of the offer is told whether the player has shared. Of the two answers
    // only `true` completes the event.
    for (const shared of [false, true]) offerForShare.mock.lastCall![1](shared);
    expect(completeShareEvent).toHaveBeenCalledTimes(1);
    randomEvents.mockReturnValue([]);
    change();
    expect(button().visible).toBe(false);
  });

  it('says in which part of the park', () => {
    const explain = vi.fn();
    const track = vi.spyOn(Stat, 'track');
    const cryingChild = vi.fn<() => { habitatID: number } | null>(() => ({ habitatID: 13 }));
    randomEventSlot.fill({ randomEvents: () => [{ ...happened, id: 1 }], cryingChild, explain });
    press('randomBtn');
    // The child is in habitat 13, but the text names building 12, the head of that area. The name
    // takes the place of `{0}` in the content.
    const area = VornPark.me.getBuildingCfg(12)!.name;
    expect([explain.mock.lastCall![1], track.mock.calls.length]).toEqual([`in ${area}`, 1]);
    // With no child to be found, a press neither explains nor tracks anything, so both counts stay
    // at 1.
    cryingChild.mockReturnValue(null);
    press('randomBtn');
    expect([explain.mock.calls.length, track.mock.calls.length]).toEqual([1, 1]);
  });
});

it('shows the New Year while it lasts, once it is open', () => {
  let levelUp = () => {};
  parkTargetSlot.fill({
    parkLevel: () => 20,
    onLevelUp: (caller, listener) => {
      // Others may listen for the level as well; only the home screen's listener is wanted.
      if (caller instanceof MainDlg) levelUp = () => listener.call(caller);
    },
  });
  const checkEntryInTime = vi.fn(() => true);
  giftSlot.fill({ checkEntryInTime });
  home.Close();
  home = open();
  const button = home.GetButton('newYearBtn', 'rightList')!;
  // Opening the function does not show the button by itself. The home screen looks again when the
  // park's level rises.
  functionSlot.fill({ isFuncOpen: () => true });
  expect(button.visible).toBe(false);
  levelUp();
  expect(button.visible).toBe(true);
  const tip = vi.spyOn(MessageTip, 'popInfoTip').mockImplementation(() => {});
  button.fireClick();
  // The time may run out while the button is still on the screen, so the press checks it again and
  // gives a message instead of opening the door.
  checkEntryInTime.mockReturnValue(false);
  button.fireClick();
  expect([opened, tip.mock.calls]).toEqual([['newYear'], [['活动未开启']]]);
});

it('offers the gift of the day once its guide is done', () => {
  giftSlot.fill({ hasDayToClaim: () => true });
  home.Close();
  home = open();
  // The offer does not come during the opening itself but shortly after, hence the short step
  // before the second check.
  expect(opened).toEqual([]);
  pass(0.04);
  expect(opened).toEqual(['sevenDays']);
});

it('takes the developers’ button along when it closes, and lets nobody else see it', () => {
  expect([home.getGMBtnVis(), DlgMgr.getDlg(TopDlg)?.valid]).toEqual([false, true]);
  // The button lives in the topmost layer and not inside the home screen, so closing the screen
  // does not remove it unless that is done expressly.
  const button = () => DlgMgr.getLayerRoot(DlgLayer.Topest).findChild('gmBtn');
  home.setGMBtnVis(true);
  expect(button()?.visible).toBe(true);
  home.Close();
  expect(button()).toBe(null);
});

describe('the list of functions', () => {
  const always = ['mailBtn', 'serviceBtn', 'settingBtn', 'shopBtn'];
  const earned = ['collectionBtn', 'sevenDayBtn', 'talentBtn'];
  const openList = () => {
    press('moreListBtn', 'bottomPanel');
    const dlg = DlgMgr.getDlg(MoreListDlg)!;
    return { dlg, list: dlg.GetUIComp('moreListCom')!.getChild('moreList')!.asList! };
  };
  // Sorted, because the tests care about which buttons can be seen and not about their order.
  const shown = () =>
    openList()
      .list.children.filter(({ visible }) => visible)
      .map(({ name }) => name)
      .sort();

  // Each row prepares one player or platform. The invitation is missing on Android, and the mini
  // game button shows only at WeChat, until the `AppGuide` value is stored.
  it.each<[string, () => void, string[]]>([
    ['a new player', () => functionSlot.fill(null), always],
    ['at a desk', () => {}, [...always, ...earned, 'inviteBtn']],
    ['on a phone', () => void vi.spyOn(Platform, 'isAndroid', 'get').mockReturnValue(true), [...always, ...earned]],
    ['at WeChat', () => playAt(PlatformType.WX), [...always, ...earned, 'inviteBtn', 'miniGameBtn']],
    [
      'at WeChat, with the gift',
      () => {
        playAt(PlatformType.WX);
        StorageEntry.remote.setValue(GameDataKey.AppGuide, true);
      },
      [...always, ...earned, 'inviteBtn'],
    ],
  ])('is as long as it has to be for %s', (_, prepare, expected) => {
    // Comes before `prepare`, so that the new player's row can empty the slot again.
    functionSlot.fill({ isFuncOpen: () => true });
    prepare();
    expect(shown()).toEqual([...expected].sort());
  });

  it('goes with each choice, and with a tap beside it', () => {
    const { dlg, list } = openList();
    list.getChild('mailBtn')!.asButton!.fireClick();
    // A choice closes the list at once, with no time passed, while a tap on the background takes a
    // while.
    expect([opened, dlg.closed]).toEqual([['mail'], true]);
    const again = openList().dlg;
    pass(1);
    const leave = () => again.GetUIChild('backGround')!.event('click');
    leave();
    pass(0.1);
    // Opening the list while it is still closing gives the same dialog and calls off the close: a
    // second later it is open and takes touches again.
    expect(openList().dlg).toBe(again);
    pass(1);
    expect([again.closed, again.window.touchable]).toEqual([false, true]);
    // A close that was called off must not keep the next one from working.
    leave();
    pass(1);
    expect(again.closed).toBe(true);
  });
});

/**
 * Replaces the getter for the running test only; `afterEach` restores it.
 */
function playAt(type: PlatformType): void {
  vi.spyOn(Platform, 'type', 'get').mockReturnValue(type);
}
