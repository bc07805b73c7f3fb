import { resolve } from 'node:path';
import { afterEach, expect, it, vi } from 'vitest';
import { Content } from '../../server/game/Content';
import type { RoleData } from '../../server/game/roleData';
import { IdleVornGame } from '../../src/boot/IdleVornGame';
import { PendingCredits } from '../../src/data/PendingCredits';
import type { UnfinishedDig } from '../../src/dig/presets';
import { Cfg } from '../../src/foundation/Cfg';
import { Platform } from '../../src/platform/Platform';
import { FuncMgr } from '../../src/progression/functions/FuncMgr';
import { FuncOpenDlg } from '../../src/progression/functions/FuncOpenDlg';
import { GuideMgr } from '../../src/progression/guides/GuideMgr';
import { SettingDlg } from '../../src/progression/settings/SettingDlg';
import { isHomeAlone } from '../../src/progression/wayHome';
import { ItemPoorDlg } from '../../src/shop/ItemPoorDlg';
import { RedPacketGetDlg } from '../../src/shop/redPackets/RedPacketGetDlg';
import { RedPacketMgr } from '../../src/shop/redPackets/RedPacketMgr';
import { ShopDlg } from '../../src/shop/ShopDlg';
import { MyMiniGameDlg } from '../../src/social/MyMiniGameDlg';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { CustomerHolder } from '../../src/visitors/customer/CustomerHolder';
import { CustomerEmotion } from '../../src/visitors/customer/kinds';
import { item, relics } from '../../world/tables/items';
import type { DigCell } from '../../world/tables/types';
import { chosen, seed } from '../unit/chosen';
import { type Answers, BlindGame, CutOff } from './BlindGame';

/**
 * SEED=7 does again what failed with that seed; CUTS=50 ends each deed that often, at any moment. CI meets the same ones each
 * time.
 */
const cuts = chosen('CUTS', 2);

interface Deed {
  /** What the player presses or does, and seconds to wait between. "*" stands for the rest of a dialog's name. */
  way: (string | number | ((game: BlindGame) => unknown))[];
  /** Chance or time decide what it brings: whoever does it once more gets something else. */
  varies?: boolean;
  /** It is booked in several steps. Whoever comes back goes on with the next: when he tries again, or on this screen. */
  hasSteps?: true | string;
  /** Nobody gets it again. */
  once?: boolean;
  /** Who has what it takes. */
  player?: string;
  role?: RoleData;
  /** What has been counted today. */
  today?: RoleData;
}

/** What becomes of the server's while a deed is disturbed. */
const answers: Answers[] = ['come', 'come late', 'come twice', 'get lost'];

const sideGame = (index: number) => ['MainDlg/bottomPanel/dailyPlayBtn', `DailyPlayDlg/funcList/${index}`];
const more = (entry: string) => ['MainDlg/bottomPanel/moreListBtn', `MoreListDlg/moreListCom/moreList/${entry}`];
const offer = (index: number) => ['MoneyTopDlg/diamond', `ShopDlg/list/${index}/buyBtn`];
const exchange = (index: number) => ['MainDlg/rightList/newYearBtn', 2, `NewYearDlg/rewardList/${index}/getBtn`];
/** A friend has come, and the screen knows of it. */
const invited = [
  ...[...more('inviteBtn'), 'InviteFriendsDlg/inviteBtn', 1, 'InviteFriendsDlg/sys_closeButton', 1],
  ...[...more('inviteBtn'), 1],
];
const goTo = (place: string) => ['MainDlg/bottomPanel/parkNavigateBtn', `ParkNavigateDlg/list/${place}`, 3];
const home = goTo('0/vorn1');
const store = goTo('1/n12');
const skeleton = ['MainDlg/bottomPanel/vornChooseBtn', 'VornChooseDlg/list/2/clickBtn', 'VornPuzzleDlg/lazyBtn'];
const picture = [
  ...['MainDlg/bottomPanel/vornChooseBtn', 'VornChooseDlg/rightToggle', 1],
  'VornChooseDlg/illuCom/vornTypeList/0/pictureList/0',
];
const explorers = [...sideGame(2), 'ExploreDlg/rightToggle'];
const roster = 'ExploreDlg/ExplorerListCom';

/** It is back. */
const team = {
  id: 1,
  members: [],
  startTime: 1,
  endTime: 2,
  level: 1,
  rwds: [{ id: item.coinPart, number: 5, type: 1, log: '' }],
};

const aDayIsDue = { SevenDayLogin: { loginDays: 5, rewardedDays: 4, extraRewardTimes: 0 } };

/** Somebody who is in sight has something to give. */
function welcome(emotion: CustomerEmotion, data?: unknown): void {
  CustomerHolder.me.traverse((customer) => {
    customer.setEmotion(emotion, data);
  });
}

/** Only the shell has red packets. */
function becomeNative(): void {
  vi.spyOn(Platform, 'isNative', 'get').mockReturnValue(true);
  Platform.channel = 'standin';
  RedPacketMgr.me.refreshGetRedPacketIds();
}

/** Enough for the smallest amount. */
function takeSixPackets(): void {
  for (const vorn of RedPacketMgr.me.canGetRedPacketIds.slice(0, 6)) {
    RedPacketMgr.me.claimVornRedpacket(vorn, () => {});
  }
}

/** Stones lie everywhere but in one cell. */
function unfinishedDig(chisels: number): UnfinishedDig {
  const distribution: (DigCell | null)[][] = Array.from({ length: 6 }, () => Array(5).fill({ stone: 1 }));
  distribution[2] = distribution[2].with(2, null);
  return { level: 1, cfg: { fossils: [20_011], distribution, canContinue: true }, chisels };
}

async function dropBomb(game: BlindGame): Promise<void> {
  const { mouse } = game.page;
  const middleOf = async (path: string) => {
    const { x, y, width, height } = (await game.find(path))!;
    return [x + width / 2, y + height / 2] as const;
  };
  await mouse.move(...(await middleOf('DigFragmentDlg/boom')));
  await mouse.down();
  await game.pass(0.5);
  await mouse.move(...(await middleOf('DigFragmentDlg/digArea')));
  await mouse.up();
}

const deeds: Record<string, Deed> = {
  'collects from the gate': { way: ['park/gate/ticketLobby/incomeProgress'], varies: true },
  'raises the gate': { way: ['park/gate', 'TicketLobbyDlg/upgradeBtn'] },
  'raises a habitat': { way: [...home, 'park/habitat/0', 'HabitatDlg/upCom/upgradeBtn'] },
  'merges vorns': { way: [...goTo('0/vorn2'), 'park/habitat/1', 'HabitatDlg/mergeCom/mergeBtn'] },
  'collects from a habitat': { way: [...home, 'park/habitat/0/board/incomeBtn'], varies: true },
  'opens an egg box': {
    way: [...goTo('0/vorn5'), 'park/habitat/4/box'],
    player: 'settled',
  },
  'collects from a store': { way: [...store, 'park/store/0/store/incomeProgress'], varies: true },
  'raises a store': { way: [...store, 'park/store/0', 'StoreDlg/upgradeBtn'] },
  'buys coins for a film': { way: offer(0) },
  'buys coins for diamonds': { way: [...offer(1), 'MessageBox/btn'] },
  'buys diamonds for a film': { way: offer(3) },
  'buys stamina for a film': { way: offer(4) },
  'buys a ticket': { way: [...offer(6), 'MessageBox/btn'] },
  'buys a letter': { way: [...offer(8), 'MessageBox/btn'] },
  'buys a pack': {
    way: [
      'MoneyTopDlg/diamond',
      () => DlgMgr.getDlg(ShopDlg)!.GetList('list')!.scrollToCell(9),
      offer(9)[1],
      'MessageBox/btn',
    ],
    varies: true,
  },
  'breaks the golden egg': { way: [...sideGame(0), 'KnockEggDlg/DmdBtn'], varies: true },
  'breaks the silver egg': { way: [...sideGame(0), 'KnockEggDlg/advBtn'], varies: true },
  'takes a letter': { way: [...more('mailBtn'), 'MailDlg/list/0', 'MailDetailDlg/Button_Gain'], once: true },
  'uses a gift code': {
    way: [
      ...more('settingBtn'),
      'SettingDlg/cdkInput',
      () => {
        DlgMgr.getDlg(SettingDlg)!.GetTextInput('cdkInput')!.text = 'VORN2026';
      },
      'SettingDlg/cdkBtn',
    ],
  },
  'is paid for a friend': { way: [...invited, 'InviteFriendsDlg/getBtn'] },
  'is paid for an invitation': { way: [...invited, 'InviteFriendsDlg/inviteList/0/getBtn'] },
  'is paid for a mission': {
    way: ['MainDlg/missionBtn', 'MissionDlg/rightToggle', 'MissionDlg/DailyMissionCom/missionList/0'],
    today: { DigCountToday: 10 },
  },
  'is paid for a day of missions': {
    way: ['MainDlg/missionBtn', 'MissionDlg/rightToggle', 'MissionDlg/DailyMissionCom/getBtn'],
    today: { MissionRewardGot: { 1: true, 2: true, 3: true, 4: true, 5: true, 6: true } },
  },
  'raises a talent': { way: [...more('talentBtn'), 'TalentDlg/page1/1', 'TalentUpgradeDlg/upgradeBtn'] },
  'takes talents back': {
    way: [...more('talentBtn'), 'TalentDlg/revertBtn', 'MessageBox/btn3'],
    role: { _pr_talents: { lv1001: 2 } },
  },
  'brings a lost child home': {
    way: [...home, 'park/habitat/0/child/2', 'RandomEventRewardDlg/getBtn'],
    role: { CryCustomerInfo: { habitatID: 1 } },
  },
  'brings a vorn home': {
    way: [...goTo('0/vorn2'), 'park/habitat/1/嫩叶沃恩', 'RandomEventRewardDlg/getBtn'],
    role: { ErrorVornInfo: { originHabitat: 1, targetHabitat: 2, vornID: 10_011 } },
  },
  'tells others of the park': {
    way: ['MainDlg/randomBtn', 'RandomEventRewardDlg/shareBtn'],
    role: { UrgentShareInfo: { deadTime: 2e9 } },
  },
  'takes the coins of a happy guest': {
    way: [...home, () => welcome(CustomerEmotion.HappyAfter), 'park/visitor/CustomerHappyAfterEmotion'],
    varies: true,
  },
  'takes the diamonds of a guest': {
    way: [
      ...home,
      () => welcome(CustomerEmotion.Adv),
      ...['park/visitor/CustomerAdvEmotion', 'RandomEventRewardDlg/videoBtn'],
    ],
  },
  'takes the ticket of a guest': {
    way: [
      ...home,
      () => welcome(CustomerEmotion.Item, Cfg.CustomerCfg.itemCustomerCfgs[0]),
      ...['park/visitor/CustomerItemEmotion', 'RandomEventRewardDlg/videoBtn'],
    ],
  },
  'takes the gift of a bubble': { way: [22, 'MainDlg/RandomRwdBtn'], varies: true },
  'lets an explorer go': {
    way: [...explorers, `${roster}/fireBtn`, `${roster}/explorerList/4`, `${roster}/confirmBtn`, 'FireDlg/confirmBtn'],
  },
  'calls a team home': { way: [...sideGame(2), 'ExploreDlg/LedgeListCom/ledgeList/0/speedUpBtn'] },
  'takes the prize of a league': {
    way: [...sideGame(3), 'ChapterEndDlg/getBtn'],
    role: { BattleChapterID: 2 },
  },
  'takes all letters': { way: [...more('mailBtn'), 'MailDlg/getBtn'], once: true },
  'takes a day of the calendar': { way: ['SevenDayLoginDlg/rewardBtn'], once: true, role: aDayIsDue },
  'takes a day twofold': { way: ['SevenDayLoginDlg/watchBtn'], once: true, role: aDayIsDue },
  'wakes a relic': { way: [...more('collectionBtn'), 'CollectionDlg/list/0/upgradeBtn'] },
  'claims a target': {
    way: ['MainDlg/missionBtn', 'MissionDlg/ParkMissionCom/list/0'],
    varies: true,
    player: 'veteran',
  },
  'hires an explorer': { way: [...explorers, `${roster}/hireBtn`], varies: true },
  'sends a team': {
    way: [
      ...sideGame(2),
      'ExploreDlg/LedgeListCom/ledgeList/1/exploreBtn',
      'DispatchDlg/oneKeyBtn',
      'DispatchDlg/dispatchBtn',
    ],
    varies: true,
  },
  'brings a team home': {
    way: [...sideGame(2), 'ExploreDlg/LedgeListCom/ledgeList/0/overBtn', 'GeneralRewardMuchDlg/btn'],
    once: true,
    role: { _SSDExplore: { ExploreTeamUnlocked: { 1: true }, ExploreTeam: { 1: team } } },
  },
  'wins a fight': {
    way: [
      ...[...sideGame(3), 'ChapterChooseDlg/list/0', 'BattleDlg/bottomPart/chooseBtn', 'BattleDlg/bottomPart/startBtn'],
      ...[30, 'LevelEndDlg/getBtn'],
    ],
    varies: true,
  },
  'revives a fighter': {
    way: [...[...sideGame(3), 'ChapterChooseDlg/list/0', 1, 'BattleDlg/f_1'], 'BattleVornChooseDlg/list/0/reviveBtn'],
    today: { BattleData: { 10035: [{ hp: 0, hasRevive: false }] } },
  },
  'exchanges for the new year': { way: exchange(0), varies: true },
  'exchanges for relics': { way: exchange(1), varies: true },
  'exchanges for a vorn': { way: exchange(2), varies: true },
  'revives a vorn': { way: skeleton, hasSteps: true, player: 'veteran' },
  digs: { way: ['MainDlg/bottomPanel/digBtn', 'LedgeChooseDlg/area/Ledge1/digBtn'] },
  'lights a vorn': { way: picture, player: 'veteran' },
  'takes a red packet': {
    way: [becomeNative, ...picture, 'RedPacketRewardDlg/advGetBtn'],
    hasSteps: true,
    player: 'veteran',
  },
  'is paid for coming by the list of games': {
    way: [() => DlgMgr.fetchDlg(MyMiniGameDlg), 'MyMiniGameDlg/getBtn'],
    role: { mymini: true },
  },
  'gets for a film what he lacks': { way: [() => ItemPoorDlg.needItem(item.coin), 'ItemPoorDlg/button'] },
  'blows stones up': { way: [2, dropBomb], role: { CurCfgLevel: unfinishedDig(3) } },
  'gets chisels for a film': {
    way: ['DigFragmentDlg/getChiselBtn', 'GetChiselDlg/videoBtn'],
    role: { CurCfgLevel: unfinishedDig(0) },
  },
  'gets hooks for a film': {
    way: ['FishingEndDlg/getHookBtn'],
    role: { FishingRun: { lv: 1, hooks: 0, hasMoreHooks: false, floating: [], caught: [] } },
  },
  'draws the quality of an explorer anew': {
    way: [...explorers, `${roster}/hireBtn`, 'ExplorerUpgradeDlg/upgradeBtn'],
    varies: true,
    hasSteps: true,
  },
  'turns tickets into money': {
    way: [...[becomeNative, takeSixPackets, 2, () => DlgMgr.fetchDlg(RedPacketGetDlg)], 'RedPacketGetDlg/getBtn'],
    hasSteps: true,
    player: 'veteran',
  },
  fishes: {
    way: [...sideGame(1), 'FishingChooseDlg/btn1', 'FishingEntryDlg/fishingBtn', 'FishingDlg/fishBtn'],
    varies: true,
    hasSteps: 'FishingDlg',
  },
  'throws a die': {
    way: [...sideGame(4), 3, 'HopscotchDlg*/rollButton'],
    varies: true,
    hasSteps: 'HopscotchDlg',
    // On some boards a throw may win a die, which would look as if none had been paid.
    today: { hopscotchLv: 3 },
  },
  'gets dice for a film': { way: [...sideGame(4), 3, 'HopscotchDlg*/rollButton'], today: { diceNum: 0 } },
};

/** The same moment for all games, so that the same player earns the same in them. */
const now = Math.ceil(Date.now() / 1000) * 1000;

/** Somebody who can pay for all of it begins to play. */
function begin({ player = 'adventurer', role: more, today }: Deed): BlindGame {
  // What the deed itself has put in place of something.
  vi.restoreAllMocks();
  vi.spyOn(Date, 'now').mockReturnValue(now);
  const { role } = new Content(resolve(import.meta.dirname, '../../server'), { now }).player(player);
  const bag = { [item.coin]: 5e6, [item.diamond]: 500, [item.fishingTicket]: 3, [item.letter]: 9, [relics[0]]: 50 };
  const others = { [item.lantern]: 99, [item.blessing]: 99, [item.talentPoint]: 50, [item.bomb]: 2 };
  const items = Object.entries({ ...bag, ...others });
  const _pr_itembag = { version: 1, items: items.map(([id, num]) => ({ id: Number(id), num })) };
  // Written down at the start, so that it makes no difference when that is done.
  const _SSDPowerData = { curPowers: 30 };
  // Today's share of dice and fights has been handed out.
  const _ed = { SevenDayLogin: true, diceNum: 5, battleRefresh: true, ...today };
  return new BlindGame({ ...role, _pr_itembag, _SSDPowerData, _ed, ...more }, seed);
}

/** All that the player has, place by place; not what changes by itself, and not what he has only seen. */
async function owned(): Promise<Map<string, unknown>> {
  const { StorageEntry } = await import('../../src/link/store/StorageEntry');
  const found = new Map<string, unknown>();
  const walk = (value: unknown, path: string): void => {
    if (typeof value !== 'object' || !value) {
      if (value) found.set(path, value);
      return;
    }
    for (const [key, entry] of Object.entries(value)) {
      if (passing.test(key)) continue;
      const { id = key, where = '' } = (Array.isArray(value) && entry) || {};
      walk(entry, `${path}/${id}${where && `@${where}`}`);
    }
  };
  walk(StorageEntry.remote.roleData, '');
  return found;
}
const passing =
  /[tT]ime(Stamp)?$|^(DoneGuide|CurGuideStep|surprise|income|Run|_crc|_edt.*|_ewt|ShopCD|LastShow.*|View.*|sEverShared|\w+Info|RandomRwdLastId|hopscotchLv|spHop.*)$|^__/;

/** Chance decides what stands there: prizes, and what a fight costs. */
const drawn = /itembag|rwds|vorns|Exhibit|hp$/;

type Owned = Awaited<ReturnType<typeof owned>>;
const changes = (one: Owned, other: Owned) =>
  [...new Set([...one.keys(), ...other.keys()])].filter((place) => one.get(place) !== other.get(place));
const differences = (one: Owned, other: Owned) =>
  changes(one, other).map((place) => `${place}: ${one.get(place)} -> ${other.get(place)}`);
const isSame = (one: Owned, other: Owned) => !changes(one, other).length;

async function act(game: BlindGame, { way }: Deed): Promise<void> {
  for (const step of way) {
    if (typeof step === 'number') await game.pass(step);
    else if (typeof step === 'function') await step(game);
    else if (step.includes('*')) {
      const [start, rest] = step.split('*');
      await game.click((await game.open()).find((name) => name.startsWith(start)) + rest);
    } else await game.click(step);
  }
  await game.pass(12);
}

/** What is there after a start. */
async function restart(game: BlindGame): Promise<Owned> {
  await game.start();
  await game.pass(1);
  return owned();
}

async function goesOn(game: BlindGame, { hasSteps }: Deed): Promise<boolean> {
  return hasSteps === true || (await game.open()).some((name) => hasSteps && name.startsWith(hasSteps));
}

/** What a ticket, stamina or a die has opened. */
const isGame = (screen: string) => /^(Fishing|Battle|DigFragment|Hopscotch)Dlg/.test(screen);

/**
 * Everything at once that leaves or closes screens without the player: the host hides the game for a moment, a new function opens, and
 * its guide wants to begin. A game that he plays goes on.
 */
async function disturb(game: BlindGame): Promise<void> {
  const games = (await game.open()).filter(isGame);
  const { me } = IdleVornGame;
  me.onVisible(false);
  me.onVisible(true, Platform.inst.getLaunchInfo());
  const name = 'surprise';
  Cfg.GuideCfg[name] = [{ type: 0, tip: { desc: name } }];
  Cfg.FuncList[name] = { name, complete: { guide: name } };
  FuncMgr.me.unlockFunc(name);
  await game.pass(0.1);
  DlgMgr.getDlg(FuncOpenDlg)!.GetButton('ok')!.fireClick();
  // Until the film has ended, and late answers have come.
  await game.pass(9);
  expect(await game.open()).toEqual(expect.arrayContaining(games));
}

afterEach(() => vi.restoreAllMocks());

it.each(Object.entries(deeds))(
  '%s: all of it or nothing, whenever the game ends',
  { timeout: cuts * 60_000 },
  async (name, deed) => {
    const whole = begin(deed);
    const before = await restart(whole);
    const start = whole.frames;
    await act(whole, deed);
    const length = whole.frames - start;
    const after = await restart(whole);
    expect(differences(before, after)).not.toEqual([]);

    for (let cut = 0; cut < cuts; cut += 1) {
      const game = begin(deed);
      await restart(game);
      const moment = 1 + ((seed * (cut + 1) * 7919) % length);
      game.cutAt = game.frames + moment;
      await expect(act(game, deed)).rejects.toThrow(CutOff);
      const isKilled = (seed + cut) % 2 === 0;
      if (isKilled) await game.crash();
      const kept = await restart(game);
      const how = `SEED=${seed}, ${isKilled ? 'killed' : 'hidden'} in frame ${moment} of ${length}`;
      const isDone = isSame(kept, after);
      if (!isDone && !isSame(kept, before) && !(await goesOn(game, deed))) {
        const found = [...differences(before, kept), 'instead of', ...differences(before, after)];
        expect.fail([`${how}: neither before nor after`, ...found].join('\n'));
      }
      if (deed.varies || (isDone && !deed.once)) continue;
      // What was done once isn't offered again.
      await act(game, deed).catch(() => {});
      expect(differences(after, await restart(game)), `${how}, and tried again`).toEqual([]);
    }

    const game = begin(deed);
    game.filmTime = 4;
    await restart(game);
    const way = answers[(seed + name.length) % answers.length];
    game.answers = way;
    const moment = 1 + ((seed * 7907) % length);
    game.cutAt = game.frames + moment;
    await act(game, deed).catch(() => {});
    // With other answers it may have come to its end before.
    game.cutAt = 0;
    await disturb(game);
    const isHome = isHomeAlone() || GuideMgr.me.isGuiding;
    const owed = isHome ? PendingCredits.all : [];
    game.answers = 'come';
    const kept = await restart(game);
    const how = `SEED=${seed}, disturbed in frame ${moment} of ${length}, answers ${way}`;
    expect([owed, game.complaints.filter((words) => words.includes('G_ERR'))], how).toEqual([[], []]);
    if (isSame(kept, before) || (await goesOn(game, deed))) return;
    // The dice have fallen otherwise, but what is written down beside the prize is the same.
    const lacks = deed.varies
      ? changes(before, after).filter((place) => !drawn.test(place) && kept.get(place) === before.get(place))
      : differences(after, kept);
    expect(lacks, how).toEqual([]);
  },
);

it('a start brings what an earlier one should have brought', async () => {
  const open = { explore: true, battle: true };
  const game = begin({ way: [], role: { _SSDExplore: {}, _SSDFunc: { Unlocked: open }, BattleCFirstPass: 1 } });
  const places = [...(await restart(game)).keys()];
  const explorers = new Set(places.flatMap((place) => /MyExplorer\/(\d+)/.exec(place)?.[1] ?? []));
  expect([explorers.size, places.includes('/_SSDFunc/Unlocked/talent')]).toEqual([2, true]);
});
