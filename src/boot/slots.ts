import { BattlegroundHelper } from '../battle/BattlegroundHelper';
import { battleScreenSlot, fightSwitchSlot } from '../battle/services';
import { TalentDlg } from '../battle/talents/TalentDlg';
import { battleScreens } from '../battle/view/fillings';
import { ItemBag } from '../data/items/ItemBag';
import { Player } from '../data/player/Player';
import { collectionBuffSlot, digDrawsSlot, fightSlot, parkSlot, parkTargetSlot, shopSlot } from '../data/services';
import { developerFlags, fightSwitches } from '../devtools/fillings';
import { GMDlg } from '../devtools/GMDlg';
import { CollectionDlg } from '../dig/collection/CollectionDlg';
import { DigFragmentMgr } from '../dig/DigFragmentMgr';
import { collectionBuffs, illustrationBook, vornSources } from '../dig/fillings';
import { LedgeChooseDlg } from '../dig/levels/LedgeChooseDlg';
import { VornChooseDlg } from '../dig/revival/VornChooseDlg';
import { vornTargetSlot } from '../dig/services';
import { buildStateSlot } from '../foundation/AppSetting';
import { developerFlagSlot } from '../foundation/developerFlags';
import { frameClock } from '../foundation/FrameClock';
import { noticeSlot } from '../foundation/notices';
import { clockStoreSlot, timeSourceSlot } from '../foundation/TimeUtil';
import { languageSlot } from '../foundation/text';
import { missSlot } from '../kit/missSlot';
import { BGAsk } from '../link/BGAsk';
import { buildState, serverTime } from '../link/fillings';
import { Stat } from '../link/Stat';
import { launchSlot, loadingSlot } from '../link/services';
import { pendingSavesSlot } from '../link/store/pendingSaves';
import { StorageEntry } from '../link/store/StorageEntry';
import { VersionCheck } from '../link/VersionCheck';
import { crowd, park } from '../park/fillings';
import { MainDlg } from '../park/home/MainDlg';
import { giftSlot, homeDoorSlot, illustrationSlot, redPacketSlot } from '../park/home/services';
import { ParkVisibleController } from '../park/ParkVisibleController';
import { functionSlot, guideProgressSlot, randomEventSlot, visitorSlot } from '../park/services';
import { vornSourceSlot } from '../park/vornSources';
import { openDataSlot } from '../platform/Open';
import { bannerOwnerSlot, cinemaSlot, gameServerSlot, playerSlot } from '../platform/services';
import { SevenDayLoginDlg } from '../progression/calendar/SevenDayLoginDlg';
import { SevenDayLoginMgr } from '../progression/calendar/SevenDayLoginMgr';
import { FuncMgr } from '../progression/functions/FuncMgr';
import { ActivityMgr } from '../progression/gifts/ActivityMgr';
import { NewYearDlg } from '../progression/gifts/NewYearDlg';
import { RandomRwdBtnWrapper } from '../progression/gifts/RandomRwdBtnWrapper';
import { guideProgress, guides } from '../progression/guides/fillings';
import { MailDlg } from '../progression/mail/MailDlg';
import { MissionDlg } from '../progression/missions/MissionDlg';
import { CallUsDlg } from '../progression/settings/CallUsDlg';
import { SettingDlg } from '../progression/settings/SettingDlg';
import { ParkTargetMgr } from '../progression/targets/ParkTargetMgr';
import { layer3D } from '../scene/three/layer3D';
import { BannerMgr } from '../shop/ads/BannerMgr';
import { ClipDlg } from '../shop/ads/ClipDlg';
import { ItemPoorDlg } from '../shop/ItemPoorDlg';
import { redPackets } from '../shop/redPackets/fillings';
import { RedPacketGetDlg } from '../shop/redPackets/RedPacketGetDlg';
import { ShopDlg } from '../shop/ShopDlg';
import { DailyPlayDlg } from '../sidegames/DailyPlayDlg';
import { FishingEntryDlg } from '../sidegames/fishing/FishingEntryDlg';
import { FishingMgr } from '../sidegames/fishing/FishingMgr';
import { InviteFriendsDlg } from '../social/friends/InviteFriendsDlg';
import { MyMiniGameDlg } from '../social/MyMiniGameDlg';
import { openWidgets } from '../social/openData/fillings';
import { wxOpen } from '../social/openData/wxOpen';
import { DlgMgr } from '../ui/DlgMgr';
import { loadingScreen, notices } from '../ui/fillings';
import { bannerSlot, guideSlot, layer3DSlot, openWidgetSlot, parkVisibilitySlot } from '../ui/services';
import { Lan } from '../ui/widgets/Lan';
import { CustomerHolder } from '../visitors/customer/CustomerHolder';
import { randomEvents } from '../visitors/events/fillings';
import { crowdSlot } from '../walkers/services';

/** Every slot of the game, and who answers there. */
export function fillSlots(): void {
  // foundation/
  buildStateSlot.fill(buildState);
  clockStoreSlot.fill(StorageEntry.local);
  timeSourceSlot.fill(serverTime);
  noticeSlot.fill(notices);
  languageSlot.fill(Lan);
  developerFlagSlot.fill(developerFlags);

  // kit/
  missSlot.fill({ tell: (miss) => frameClock.onError(new Error(miss)) });

  // platform/
  gameServerSlot.fill({
    rpc: (path, pars) => BGAsk.rpc(path, pars),
    getValue: (key, fallback) => StorageEntry.remote.getValue(key, fallback),
    setValue: (key, value) => StorageEntry.remote.setValue(key, value),
    isTestBuild: () => VersionCheck.isTest,
    isReleaseBuild: () => VersionCheck.isRelease,
    offerUpdate: (manager) => VersionCheck.setWxUpdate(manager),
    reportHide: () => Stat.gameHide(),
    log: (line) => Stat.log(line),
  });
  playerSlot.fill({ mid: () => Player.mid, openID: () => Player.openID, parkLevel: () => Player.level });
  bannerOwnerSlot.fill({ dropBanner: () => BannerMgr._destroyBanner() });
  cinemaSlot.fill({ play: ClipDlg.show });
  openDataSlot.fill({ create: () => new wxOpen() });

  // link/
  loadingSlot.fill(loadingScreen);
  launchSlot.fill({
    launched(mid) {
      Player.mid = mid;
      DlgMgr.getDlg(MainDlg)?.refreshGmBtnVis();
    },
  });
  pendingSavesSlot.fill(ItemBag);

  // ui/
  guideSlot.fill(guides);
  parkVisibilitySlot.fill(ParkVisibleController.me);
  layer3DSlot.fill(layer3D);
  openWidgetSlot.fill(openWidgets);
  bannerSlot.fill(BannerMgr);

  // data/
  digDrawsSlot.fill(DigFragmentMgr.me);
  collectionBuffSlot.fill(collectionBuffs);
  fightSlot.fill(BattlegroundHelper);
  // The level itself is asked for before there are tables: the slot's own answer reads the role data.
  parkTargetSlot.fill({
    onLevelUp: (caller, listener) => void ParkTargetMgr.me.on(ParkTargetMgr.Event_ParkLevelUp, caller, listener),
  });
  parkSlot.fill(park);
  shopSlot.fill(ItemPoorDlg);

  // walkers/
  crowdSlot.fill(crowd);

  // park/
  visitorSlot.fill({ create: () => new CustomerHolder() });
  homeDoorSlot.fill({
    collections: () => DlgMgr.fetchDlg(CollectionDlg),
    developerPanel: () => DlgMgr.fetchDlg(GMDlg),
    digLevels: () => DlgMgr.fetchDlg(LedgeChooseDlg, (dlg) => dlg.setShow()),
    redPacket: () => DlgMgr.fetchDlg(RedPacketGetDlg),
    revive: () => DlgMgr.fetchDlg(VornChooseDlg),
    missions: () => DlgMgr.fetchDlg(MissionDlg),
    targets: () => DlgMgr.fetchDlg(MissionDlg, (dlg) => dlg.setToggle(true)),
    dailyPlay: () => DlgMgr.fetchDlg(DailyPlayDlg),
    shop: () => DlgMgr.fetchDlg(ShopDlg, (dlg) => dlg.moveToFront()),
    talents: () => DlgMgr.fetchDlg(TalentDlg),
    miniGame: () => DlgMgr.fetchDlg(MyMiniGameDlg),
    sevenDays: () => DlgMgr.fetchDlg(SevenDayLoginDlg),
    newYear: () => DlgMgr.fetchDlg(NewYearDlg),
    mail: () => DlgMgr.fetchDlg(MailDlg),
    invite: () => DlgMgr.fetchDlg(InviteFriendsDlg),
    settings: () => DlgMgr.fetchDlg(SettingDlg),
    contact: () => DlgMgr.fetchDlg(CallUsDlg),
  });
  randomEventSlot.fill(randomEvents);
  vornSourceSlot.fill({
    ...vornSources,
    showFishing: (level, opened) => FishingEntryDlg.show(level, opened),
    isFishingOpen: (vornId) => FishingMgr.me.isSpVornUnlocked(vornId),
  });
  illustrationSlot.fill(illustrationBook);
  functionSlot.fill({
    // The park stands before the functions do.
    isFuncOpen: (entry) => Boolean(FuncMgr.me?.isFuncOpen(entry)),
    unlockFunc: (entry) => FuncMgr.me.unlockFunc(entry),
  });
  guideProgressSlot.fill(guideProgress);
  giftSlot.fill({
    hasDayToClaim: () => SevenDayLoginMgr.me.refreshReminder(),
    checkEntryInTime: (activity) => ActivityMgr.me.checkEntryInTime(activity),
    checkActivityIntime: (activity) => ActivityMgr.me.checkActivityIntime(activity),
    wrapRandomRwd: (home, bubble) => home.wrapUI(RandomRwdBtnWrapper, bubble)!,
  });
  redPacketSlot.fill(redPackets);

  // dig/
  vornTargetSlot.fill({ getCurVornLvTypes: () => ParkTargetMgr.me.getCurVornLvTypes() });

  // battle/
  battleScreenSlot.fill(battleScreens);
  fightSwitchSlot.fill(fightSwitches);
}
