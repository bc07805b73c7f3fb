/** The configuration as the game reads it: one type for each section of the archive. */
export type * from './types/battle';
export type * from './types/common';
export type * from './types/creatures';
export type * from './types/dig';
export type * from './types/park';
export type * from './types/progression';
export type * from './types/sheets';
export type * from './types/shop';
export type * from './types/sidegames';
export type * from './types/system';

import type { BattleCfg } from './types/battle';
import type { Overlaid } from './types/common';
import type { AICfg, AnimRow, SpVornCfg, VornPuzzleCfg } from './types/creatures';
import type { CollectionCfg, DigCfg, DigLevelCfg, ExploreCfg } from './types/dig';
import type {
  CustomerCfg,
  MoneyStorageCfg,
  ParkTargetCfg,
  PowerCfg,
  SceneCfg,
  StoreUpdateCfg,
  TicketLobbyUpdateCfg,
} from './types/park';
import type {
  ActivityCfg,
  DailyMissionCfg,
  FuncList,
  GuideCfg,
  GuideFuncCfg,
  GuideName,
  GuideStartEvt,
  GuideUIID,
  RandomRwdCfg,
  SelfTriggerGuideStep,
  SevenDayLoginCfg,
} from './types/progression';
import type { Tables } from './types/sheets';
import type {
  AdvCfg,
  FreePromoteCfg,
  InviteFriendsCfg,
  ItemRow,
  RedPacketCfg,
  ShareCards,
  SharePolicyCfg,
  ShopCfg,
  ShopPoorItems,
} from './types/shop';
import type {
  DailyPlayCfg,
  FishingCfg,
  FishingLevelCfg,
  FishingLevelCustomCfg,
  HopscotchCfg,
  HopscotchLevelCfg,
  KnockEggCfg,
} from './types/sidegames';
import type {
  AppGuide,
  GameBoxCfg,
  GmAccount,
  InitCfg,
  ItemFlyCfg,
  LocalSetting,
  MiniCfg,
  MixCfg,
  Occ,
  PackageLoadCfg,
  ParticleCfg,
  SoundCfg,
  SubscribeMsgCfg,
  SystemCfg,
  UIOpEffect,
} from './types/system';

type Unread = Record<string, unknown>;

/** Section name to type. Maps that code walks key by key take no overlays: a foreign key would count as an entry. */
export type ConfigSections = {
  ActivityCfg: Overlaid<ActivityCfg>;
  AdvCfg: Overlaid<AdvCfg>;
  AICfg: AICfg;
  AnimCfg: AnimRow[];
  BattleCfg: Overlaid<BattleCfg>;
  CollectionCfg: Overlaid<CollectionCfg>;
  ColorCfg: Unread;
  CustomerCfg: Overlaid<CustomerCfg>;
  DailyMissionCfg: Overlaid<DailyMissionCfg>;
  DailyPlayCfg: Overlaid<DailyPlayCfg>;
  DigCfg: Overlaid<DigCfg>;
  DigLevelCfg: DigLevelCfg;
  VornPuzzleCfg: Overlaid<VornPuzzleCfg>;
  ExploreCfg: Overlaid<ExploreCfg>;
  FishingCfg: Overlaid<FishingCfg>;
  FishingLevelCfg: FishingLevelCfg;
  FishingLevelCustomCfg: FishingLevelCustomCfg;
  FreePromoteCfg: FreePromoteCfg;
  FuncList: FuncList;
  GameBoxCfg: Overlaid<GameBoxCfg>;
  SystemCfg: Overlaid<SystemCfg>;
  GMs: GmAccount[];
  GuideUIID: GuideUIID;
  GuideStartEvt: GuideStartEvt;
  GuideName: GuideName;
  SelfTriggerGuideStep: SelfTriggerGuideStep;
  AppGuide: Overlaid<AppGuide>;
  GuideCfg: GuideCfg;
  GuideFuncCfg: Overlaid<GuideFuncCfg>;
  HabitatUpdateCfg: Unread;
  HopscotchCfg: Overlaid<HopscotchCfg>;
  HopscotchLevelCfg: HopscotchLevelCfg;
  InitCfg: Overlaid<InitCfg>;
  InviteFriendsCfg: Overlaid<InviteFriendsCfg>;
  ItemFlyCfg: Overlaid<ItemFlyCfg>;
  ItemTable: ItemRow[];
  KnockEggCfg: Overlaid<KnockEggCfg>;
  LanCfg: Unread;
  MiniCfg: Overlaid<MiniCfg>;
  MixCfg: Overlaid<MixCfg>;
  /** Absent: anything here would take the place of every player's own data. */
  PlayerData?: null;
  MoneyStorageCfg: Overlaid<MoneyStorageCfg>;
  Occ: Overlaid<Occ>;
  Laya: Unread;
  PackageLoadCfg: Overlaid<PackageLoadCfg>;
  ParkTargetCfg: Overlaid<ParkTargetCfg>;
  ParticleCfg: Overlaid<ParticleCfg>;
  PowerCfg: Overlaid<PowerCfg>;
  RandomRwdCfg: Overlaid<RandomRwdCfg>;
  RedPacketCfg: Overlaid<RedPacketCfg>;
  ReportCfg: Unread;
  SceneCfg: Overlaid<SceneCfg>;
  SevenDayLoginCfg: Overlaid<SevenDayLoginCfg>;
  ShareCards: ShareCards;
  SharePolicyCfg: Overlaid<SharePolicyCfg>;
  ShopCfg: ShopCfg;
  ShopCoinsNum: number[];
  ShopPoorItems: ShopPoorItems;
  ShopItemLimitTip: string;
  SoundCfg: Overlaid<SoundCfg>;
  SpVornCfg: Overlaid<SpVornCfg>;
  StoreUpdateCfg: StoreUpdateCfg;
  SubscribeMsgCfg: Overlaid<SubscribeMsgCfg>;
  Tables: Tables;
  TicketLobbyUpdateCfg: Overlaid<TicketLobbyUpdateCfg>;
  UIOpEffect: UIOpEffect;
  /** Added by the loader; not part of the archive. */
  LocalSetting?: LocalSetting;
};
