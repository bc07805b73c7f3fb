/** Keys of the stores' own bookkeeping inside the role data. */
export const inKey = {
  /** Number of accepted changes: of two copies of one run of the game, the one with the higher number wins at login. */
  SaveCount: '__save_count',
  /** Number of the game that wrote the copy: each start gets the next one from the server. */
  Run: '__run',
  /** The version of the game that wrote the copy. */
  Version: '__version',
  /** Day map, and the moment of its last stamp in milliseconds; the same for 18:00 and for the week. */
  EveryDay: '_ed',
  EveryDayTime: '_edt',
  /** The date of the day map, as a number; likewise of the one for 18:00. */
  EveryDayDate: '_edd',
  EveryDay18: '_ed18',
  EveryDayTime18: '_edt18',
  EveryDayDate18: '_edd18',
  EveryWeek: '_ew',
  EveryWeekTime: '_ewt',
  /** Begins the keys of all persistent field trees. */
  PersistentFields: '_pr',
  /** The login that last stamped the role data. */
  CRC: '_crc',
} as const;

/** Keys of start-up and services. They begin with "s", but for the two that the server names. */
export const SysDataKey = {
  /** The stored login, on this device. */
  LoginCode: 'sLoginCode',
  UserKey: 'sUserKey',
  UniqueID: 'sUniqueID',
  OpenID: 'sOpenID',
  LoginCRC: 'sLoginCRC',
  /** The one before, until the next has come. */
  FormerLogin: 'sFormerLogin',
  /** Owned by the server. */
  Package: 'Package',
  Wallet: 'Wallet',
  /** Day maps. */
  Adv: 'sAdv',
  FreePromote: 'sPromote',
  /** Role data. */
  GameBox: 'sGameBox',
  EverShared: 'sEverShared',
  /** Kept free. */
  SharePolicy: 'sSharePolicy',
  ShareOnline: 'sShareOnline',
} as const;

/**
 * Keys of the game. Saved players hold them, so none ever changes, odd or misspelt as it may be; a new one begins
 * neither with "_" nor with a small "s".
 */
export const GameDataKey = {
  /** Message types of the saved records; a record lies in the role data under "_SSD" and its type. */
  Bag_Data: 'Bag',
  Dig_Data: 'Dig',
  Scene_Data: 'Scene',
  Func_Data: 'Func',
  Explore_Data: 'Explore',
  Power_Data: 'PowerData',

  /** Inside the vorn record. */
  Fossils: 'Fossils',
  Collection: 'Collection',
  VornTypeUnlock: 'VornTypeUnlock',

  /** Inside the dig record; the last one also begins the keys of the inset flags. */
  DigCount: 'DigCount',
  DigCompensation: 'DigCompensation',
  GotFragmentsPool1: 'GotFragmentsPool1',
  GotFragmentsPool2: 'GotFragmentsPool2',
  GotFragmentsPool3: 'GotFragmentsPool3',
  DigNewItemDesc: 'DigNewItemDesc',
  FossilPosInset: 'FossilPosInset',

  /** Inside the expedition record; the count of today stands under the same key in the day map. */
  MyExplorer: 'MyExplorer',
  ExploreHireCnt: 'ExploreHireCnt',
  ExploreTeam: 'ExploreTeam',
  ExploreTeamUnlocked: 'ExploreTeamUnlocked',
  ExploreCount: 'ExploreCount',

  /** Role data. */
  MyMiniApp: 'mymini',
  Desktop: 'desktop',
  ChiselDurTime: 'ChiselDurTime',
  LastEnterLevel: 'LastEnterLevel',
  LastShowUnlockNum: 'LastShowUnlockNum',
  ParkTargetComplete: 'ParkTargetComplete',
  ShopCD: 'ShopCD',
  CryCustomerInfo: 'CryCustomerInfo',
  RdmEventSolveLastTime: 'RdmEventSolveLastTime',
  ErrorVornInfo: 'ErrorVornInfo',
  UrgentShareInfo: 'UrgentShareInfo',
  VornLighten: 'VornLighten',
  CallUsDlgOpened: 'CallUsDlgOpened',
  UserRegTime: 'UserRegTime',
  AppGuide: 'AppGuide',
  DoneGuide: 'DoneGuide',
  CurGuideStep: 'CurGuideStep',
  Guide_t_1: 'Guide_t_1',
  Guide_t_2: 'Guide_t_2',
  Guide_t_3: 'Guide_t_3',
  Guide_t_4: 'Guide_t_4',
  Guide_t_5: 'Guide_t_5',
  Guide_t_6: 'Guide_t_6',
  Guide_t_7: 'Guide_t_7',
  Guide_t_9: 'Guide_t_9',
  Guide_t_10: 'Guide_t_10',
  Guide_t_11: 'Guide_t_11',
  Guide_t_12: 'Guide_t_12',
  Guide_t_13: 'Guide_t_13',
  Guide_t_14: 'Guide_t_14',
  Guide_t_15: 'Guide_t_15',
  Guide_t_16: 'Guide_t_16',
  InviteGiftLevel: 'InviteGiftLevel',
  CurCfgLevel: 'CurCfgLevel',
  FishingFragmentPool: 'FishingFragmentPool',
  FishingRun: 'FishingRun',
  HopscotchWalk: 'HopscotchWalk',
  NoChiselTip: 'NoChiselTip',
  SubscribeMsgs: 'WXSub',
  MaxPowerTimeStamp: 'MaxPowerTimeStamp',
  MaxLobbyCoinTime: 'MaxLobbyCoinTime',
  MaxPower: 'MaxPower',
  BattleChapterID: 'BattleChapterID',
  BattleLFirstPass: 'BattleLFirstPass',
  BattleCFirstPass: 'BattleCFirstPass',
  Cdkeys: 'cdkeys',
  CloseCustomerBorn: 'CloseCustomerBorn',
  GetRmbTimes: 'GetRmbTimes',
  VornRedPacket: 'VornRedPacket',
  Activity: 'Activity',
  MissingItemOnFly: 'MissingItemOnFly',

  /** Role data and day map. */
  SevenDayLogin: 'SevenDayLogin',
  FishingCount: 'FishingCount',

  /** Day map, emptied at midnight. */
  DigCountToday: 'DigCountToday',
  KnockGoldCount: 'KnockGoldCount',
  KnockSilverCount: 'KnockSilverCount',
  ShopBuyCount: 'ShopBuyCount',
  DiamondCustomer: 'DiamondCustomer',
  ItemCustomer: 'ItemCustomer',
  RandomEventSolveTimes: 'CryCustomerSolveTimes',
  HireTimesToday: 'HireTimesToday',
  SpeedUpTimes: 'SpeedUpTimes',
  AllMissionRewardGot: 'DailyMissionRewardGot',
  MissionRewardGot: 'MissionRewardGot',
  CoinBayTimes: 'CoinBayTimes',
  DiamondBayTimes: 'DiamondBayTimes',
  ReapShareGetedReward: 'ReapShareGetedReward',
  ViewInviteDlg: 'ViewInviteDlg',
  ViewTargetDlg: 'ViewTargetDlg',
  TodayHasPopSub: 'TodayHasPopSub',
  BattleData: 'BattleData',
  BattleEnemyData: 'BattleEnemyData',
  BattleLevelID: 'BattleLevelID',
  BattleDayChallengeTimes: 'BattleDayChallengeTimes',
  BattleReviveTimes: 'BattleReviveTimes',
  HopscotchLv: 'hopscotchLv',
  DiceNum: 'diceNum',
  CurJumpBlock: 'curJumpBlock',
  DiceTimes: 'DiceTimes',
  SpHopscotchBlock: 'spHopscotchBlock',
  RandomRwdGain: 'RandomRwdGain',
  RandomRwdLastId: 'RandomRwdLastId',

  /** On this device only. */
  TimeOffset: 'TimeOffset',
  KnockCDEndTime: 'KnockCDEndTime',
  GmServerTime: 'GmServerTime',

  /** In the storage of the host. */
  ShareSucNum: 'ShareSucNum',
  ForceShareFailNum: 'ForceShareFailNum',

  /** Kinds of user data that the server keeps. */
  TodyShareSuc: 'DailyInvite',
  TodayInviteMe: 'DailyClick',
  InviteNew: 'InviteNew',

  /** Kept free, since old saves may hold them. */
  SSData: 'SSData',
  VornUnlockOrder: 'VornUnlockOrder',
  UnlockedMission: 'UnlockedMission',
  Guide_t_8: 'Guide_t_8',
} as const;
