// Runs in the page: how screens are opened that need to be told what to show. All others just open.
import { BattleMgr } from '../../src/battle/BattleMgr';
import { BattleVornChooseDlg } from '../../src/battle/chapters/BattleVornChooseDlg';
import { TalentMgr } from '../../src/battle/talents/TalentMgr';
import { TalentUpgradeDlg } from '../../src/battle/talents/TalentUpgradeDlg';
import { ChapterEndDlg } from '../../src/battle/view/ChapterEndDlg';
import { LevelEndDlg } from '../../src/battle/view/LevelEndDlg';
import { book } from '../../src/data/booking';
import { RewardType, RewardVO } from '../../src/data/rewards';
import { TableServer } from '../../src/data/tables/TableServer';
import { GMDlg } from '../../src/devtools/GMDlg';
import { LedgeChooseDlg } from '../../src/dig/levels/LedgeChooseDlg';
import { LedgeForeshowDlg } from '../../src/dig/levels/LedgeForeshowDlg';
import { VornChooseDlg } from '../../src/dig/revival/VornChooseDlg';
import { VornPuzzleDlg } from '../../src/dig/revival/VornPuzzleDlg';
import { DigEndDlg } from '../../src/dig/screen/DigEndDlg';
import { DigFragmentDlg } from '../../src/dig/screen/DigFragmentDlg';
import { DigNewItemDlg } from '../../src/dig/screen/DigNewItemDlg';
import { AppSetting } from '../../src/foundation/AppSetting';
import { Cfg } from '../../src/foundation/Cfg';
import type { Building } from '../../src/park/Building';
import { DoctorDlg } from '../../src/park/dialogs/DoctorDlg';
import { HabitatDlg } from '../../src/park/dialogs/HabitatDlg';
import { NewVornMergeDlg } from '../../src/park/dialogs/NewVornMergeDlg';
import { StoreDlg } from '../../src/park/dialogs/StoreDlg';
import { TicketLobbyDlg } from '../../src/park/dialogs/TicketLobbyDlg';
import { VornNestDlg } from '../../src/park/dialogs/VornNestDlg';
import type { Habitat } from '../../src/park/habitat/Habitat';
import { GeneralRewardDlg } from '../../src/park/home/GeneralRewardDlg';
import { GeneralRewardMuchDlg } from '../../src/park/home/GeneralRewardMuchDlg';
import type { Store } from '../../src/park/Store';
import { VornPark } from '../../src/park/VornPark';
import { SevenDayLoginDlg } from '../../src/progression/calendar/SevenDayLoginDlg';
import { SevenDayLoginMgr } from '../../src/progression/calendar/SevenDayLoginMgr';
import { FuncOpenDlg } from '../../src/progression/functions/FuncOpenDlg';
import { MailDetailDlg } from '../../src/progression/mail/MailDetailDlg';
import { MailMgr } from '../../src/progression/mail/MailMgr';
import { ItemPoorDlg } from '../../src/shop/ItemPoorDlg';
import { FishingDlg } from '../../src/sidegames/fishing/FishingDlg';
import { FishingEndDlg } from '../../src/sidegames/fishing/FishingEndDlg';
import { FishingEntryDlg } from '../../src/sidegames/fishing/FishingEntryDlg';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { HelpTipDlg } from '../../src/ui/dialogs/HelpTipDlg';
import { LoadDlg } from '../../src/ui/dialogs/LoadDlg';
import { LogDlg } from '../../src/ui/dialogs/LogDlg';
import { MessageBox } from '../../src/ui/dialogs/MessageBox';
import { MessageDlg } from '../../src/ui/dialogs/MessageDlg';
import { MessageTip } from '../../src/ui/dialogs/MessageTip';
import { SimpleMessageBox } from '../../src/ui/dialogs/SimpleMessageBox';
import { item } from '../../world/tables/items';
import { vornId } from '../../world/tables/species';
import { expeditionWays } from './expeditions';
import { findWays } from './finds';

/**
 * Three items and a vorn, so that a reward screen has both kinds to show.
 */
const rewards = [
  new RewardVO(item.coin, 12_500, RewardType.Item),
  new RewardVO(item.diamond, 20, RewardType.Item),
  new RewardVO(402, 1, RewardType.Item),
  new RewardVO(vornId(2, 1), 2, RewardType.Vorn),
];
/** Places in the prepared player's park. */
const place = { gate: 0, habitat: 2, store: 6, youngHabitat: 10 };

/**
 * The cast isn't checked: whoever calls must name the kind of building that really stands at this
 * index.
 */
const building = <Kind extends Building>(index: number) => VornPark.me.getBuilding(index) as Kind;
/** The building's page stands, as it does for a player who taps it. */
const visit = (index: number, open: () => void) => () => VornPark.me.locateBuilding(index, true, open);

/**
 * Opens the merge screen for a vorn of kind 2 at the given level. The table must have that level,
 * since the answer is used without a check.
 */
const merge = (level: number, isNew: boolean) =>
  DlgMgr.fetchDlg(NewVornMergeDlg, (dlg) => {
    dlg.setVorn(TableServer.vornTable.getVorn(vornId(2, level))!, () => {}, isNew);
  });

/**
 * The dialog is looked up right after it is shown, so this relies on HabitatDlg.show having
 * registered it by the time it returns. Only then can its controller be turned to the upgrade
 * page.
 */
function showUpgrade(): void {
  HabitatDlg.show(place.habitat);
  DlgMgr.getDlg(HabitatDlg)!.rootComponent.getController('toggle')!.pageName = 'upgrade';
}

/**
 * Opens the screen at one of its two pages, "left" or "right", which are names of pages in its
 * "toggle" controller.
 */
const revive = (page: string) =>
  DlgMgr.fetchDlg(VornChooseDlg, (dlg) => {
    // The handler runs first and the page is set after it, so the page asked for has the last
    // word.
    dlg.handleRightToggle();
    dlg.rootComponent.getController('toggle')!.pageName = page;
  });

/** The team stands before the first enemies of the present league. */
function enterField(): void {
  // Whatever battle is going on ends first, so that this can be called again and again and starts
  // at the chapter's first level each time. The battleground is read only after startBattle,
  // because the line that adds the friends needs it to exist.
  BattleMgr.me.endBattle();
  BattleMgr.me.startBattle(BattleMgr.me.chapter.levels[0]);
  BattleMgr.me.battleground!.addFriendVornByOneKey();
}

/**
 * Won and lost differ in the flag alone. Both callbacks are empty, so leaving the screen by its
 * buttons sets nothing going in the battle.
 */
const endFight = (isWin: boolean) =>
  DlgMgr.fetchDlg(LevelEndDlg, (dlg) =>
    dlg.setBattleResult(
      isWin,
      () => {},
      () => {},
    ),
  );

/**
 * Takes the first root node of type 1 and the first of the configured backgrounds. There must be
 * at least one such node, as neither is checked.
 */
function showTalent(): void {
  const [talent] = TalentMgr.me.getRootNodeByType(1)!;
  DlgMgr.fetchDlg(TalentUpgradeDlg, (dlg) => dlg.setTalentNode(talent, Cfg.BattleCfg.talentBgs[0]));
}

/** Only developers see it. */
function showDeveloperPanel(): void {
  // The flag is up just while fetchDlg is being called and is down again for whatever opens later.
  // A check that fetchDlg made after returning would already find it false.
  AppSetting.onlineGm = true;
  DlgMgr.fetchDlg(GMDlg);
  AppSetting.onlineGm = false;
}

/** By the name of the dialog; behind a comma stands what is special about this state of it. */
export const ways: Record<string, () => void> = {
  TicketLobbyDlg: visit(place.gate, () =>
    DlgMgr.fetchDlg(TicketLobbyDlg, (dlg) => dlg.show(VornPark.me.gate.gateScene!)),
  ),
  StoreDlg: visit(place.store, () => StoreDlg.show(place.store, building<Store>(place.store).storeScene!)),
  HabitatDlg: visit(place.habitat, () => HabitatDlg.show(place.habitat)),
  'HabitatDlg, upgrade': visit(place.habitat, showUpgrade),
  'HabitatDlg, young': visit(place.youngHabitat, () => HabitatDlg.show(place.youngHabitat)),
  VornNestDlg: visit(place.habitat, () =>
    DlgMgr.fetchDlg(VornNestDlg, (dlg) => dlg.setHabitat(building<Habitat>(place.habitat))),
  ),
  // Without a habitat of type 2 this opens nothing at all, and no error tells of it.
  DoctorDlg: () => {
    // He only speaks of vorns that have a habitat.
    if (VornPark.me.getHabitatByVornType(2)) DlgMgr.fetchDlg(DoctorDlg, (dlg) => dlg.setVornId(vornId(2, 1)));
  },
  // Level 1 is shown as a merge that is already known, level 5 as one that is new. The second has
  // its own entry in `moments`, since its picture is worth taking only after 4 seconds.
  NewVornMergeDlg: () => merge(1, false),
  'NewVornMergeDlg, new': () => merge(5, true),
  // Called without a number, setShow uses what it takes by itself; the next entry asks for 5.
  LedgeChooseDlg: () => DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => dlg.setShow()),
  'LedgeChooseDlg, highest': () => DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => dlg.setShow(5)),
  // Dig level 2 has to be in the table, as the result is passed on without a check.
  LedgeForeshowDlg: () =>
    DlgMgr.fetchDlg(LedgeForeshowDlg, (dlg) => dlg.show(TableServer.digLevelTable.getDigLevel(2)!)),
  // This dialog has its own static show, as several below do; the others are fetched and then told
  // their content in the callback.
  VornPuzzleDlg: () => VornPuzzleDlg.show(vornId(10, 1)),
  // "left" and "right" are the two pages that `revive` can open; the right one is the book.
  VornChooseDlg: () => revive('left'),
  'VornChooseDlg, book': () => revive('right'),
  // The fragment screen gets a fixed id, so that it looks the same in every run.
  DigFragmentDlg: () => DigFragmentDlg.show(1),
  // The two ids and the reward are made up for the picture; no dig has to be played before it.
  DigEndDlg: () => DigEndDlg.show([20011, 20013], [RewardVO.item(item.letter, 2)], true),
  DigNewItemDlg: () =>
    DlgMgr.fetchDlg(DigNewItemDlg, (dlg) => dlg.setShow({ id: item.letter, desc: '用它可以邀请一位探索者。' })),
  // Asks for stamina whatever the player has, since the call goes straight to the dialog.
  ItemPoorDlg: () => ItemPoorDlg.needItem(item.stamina),
  // The callback is empty: nothing follows when the announcement is closed.
  FuncOpenDlg: () => FuncOpenDlg.popup(Cfg.FuncList.fish, () => {}),
  BattleDlg: enterField,
  // Lists what BattleMgr knows at this moment, so the picture depends on the battle state that
  // earlier ways have left.
  BattleVornChooseDlg: () =>
    DlgMgr.fetchDlg(BattleVornChooseDlg, (dlg) => dlg.setDataSource(BattleMgr.me.getBattleVornInfo())),
  // Needs no battle to be fought: the result is simply told to the dialog.
  LevelEndDlg: () => endFight(true),
  'LevelEndDlg, lost': () => endFight(false),
  // Shows the chapter that BattleMgr is in now, not a fixed one.
  ChapterEndDlg: () => DlgMgr.fetchDlg(ChapterEndDlg, (dlg) => dlg.setChapter(BattleMgr.me.chapter)),
  TalentUpgradeDlg: showTalent,
  ...expeditionWays,
  ...findWays,
  // The three fishing screens are opened on their own, each with made-up content, so none of them
  // waits for the one before.
  FishingEntryDlg: () => FishingEntryDlg.show(1),
  FishingDlg: () => DlgMgr.fetchDlg(FishingDlg, (dlg) => dlg.putFishes(1)),
  // One item and one fossil, so that both kinds of catch appear.
  FishingEndDlg: () =>
    FishingEndDlg.show([RewardVO.item(item.coin, 12_500), new RewardVO(21001, 1, RewardType.Fossil)], true, () => {}),
  // The player needs at least one mail: with an empty list, pop would get undefined.
  MailDetailDlg: () => MailDetailDlg.pop(MailMgr.me.mailArray[0]),
  // Writes into the manager itself, before the dialog is fetched, so that it can read the 2. The
  // value stays there for all that opens later in the same page.
  SevenDayLoginDlg: () => {
    SevenDayLoginMgr.me.gotRewardDays = 2;
    DlgMgr.fetchDlg(SevenDayLoginDlg);
  },
  // `book` turns the plain list of gains into what this dialog takes.
  GeneralRewardDlg: () => GeneralRewardDlg.show(book({ gain: rewards })),
  // The list is given twice, which makes eight entries of four and fills more than one row's worth
  // of content. The callback answers an empty list.
  GeneralRewardMuchDlg: () =>
    DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) => dlg.fillData([...rewards, ...rewards], '探索完成', () => [])),
  // Nothing is really loading: words, progress and version are fixed, and nothing here closes the
  // dialog again.
  LoadDlg: () => {
    LoadDlg.showLoading();
    LoadDlg.setInfo('准备公园场景', 0.6);
    LoadDlg.setVersion('v0.2.0');
  },
  GMDlg: showDeveloperPanel,
  LogDlg: () => LogDlg.open(true),
  HelpTipDlg: () => HelpTipDlg.pop({ title: '帮助', content: '长按沃恩可以把它抱起来。' }),
  // A way returns nothing, so `void` drops what the box answers; nobody waits for the player's
  // choice. The same goes for the next entry.
  MessageBox: () => void MessageBox.popOK('新的沃恩已经住进了围栏。'),
  'MessageBox, yes or no': () => void MessageBox.popYesNo('花费 20 钻石立即完成吗？<br/>金币不会退还。', '加速'),
  MessageDlg: () => MessageDlg.pop('探索队已经出发了。'),
  SimpleMessageBox: () => SimpleMessageBox.pop('网络开小差了，请稍后再试。', '提示'),
  MessageTip: () => MessageTip.popSuccessTip('已完成', 9),
  // The key is the dialog's name, but it is opened through MessageTip, like the tip above.
  LittleTipsDlg: () => MessageTip.popLittleTip('体力不足', 9),
};

/** Seconds after which those are worth a picture that change by themselves. */
export const moments: Record<string, number> = { 'NewVornMergeDlg, new': 4 };
