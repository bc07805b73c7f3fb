import { effectFile, itemPicture, musicFile, sandEffect, soundFile, takeNames, ui } from '../names';
import { digLevels } from './digging';
import { item } from './items';
import type { ConfigSections, FlyConfig } from './types';

/**
 * The volume of one effect becomes that of all others, also of those that still ring. So it is the same for all; how loud each
 * is lies in its file.
 */
const sound = (name: string) => ({ url: soundFile(name), vol: 1 });
const music = (name: string) => ({ url: musicFile(name), vol: 0.6 });

/** Effects by name. What each is for stands beside the art. */
const effects = [
  '06_1',
  '06_2',
  '07',
  '12',
  '13',
  '20',
  '25',
  '26-1',
  '26-2',
  '27',
  '28',
  '29',
  '30',
  '31',
  '32',
  '33',
  '34',
  '35',
  'digPartical',
  'faint',
  'landing',
  'paopao',
  ...digLevels.map(({ id }) => sandEffect(id)),
  'splash',
];

const pack = (name: string) => ({ name, path: `UI/${name}/${name}`, resources: [] });

/** Coins burst out of where they were earned, turn, and shrink into the bar, one after the other. */
const flight: FlyConfig = {
  fov: [95, 265],
  speed: [600, 850],
  dur: [0.65, 0.95],
  aspeed: 0.8,
  delay: 0.012,
  fromScale: 0.7,
  toScale: 0.6,
  width: 56,
  height: 56,
  endAlpha: 1,
};

export const system: Pick<
  ConfigSections,
  | 'SystemCfg'
  | 'GMs'
  | 'Occ'
  | 'PackageLoadCfg'
  | 'MiniCfg'
  | 'MixCfg'
  | 'SoundCfg'
  | 'ParticleCfg'
  | 'ItemFlyCfg'
  | 'AppGuide'
  | 'GameBoxCfg'
  | 'SubscribeMsgCfg'
  | 'UIOpEffect'
  | 'ColorCfg'
  | 'HabitatUpdateCfg'
  | 'LanCfg'
  | 'Laya'
  | 'ReportCfg'
> = {
  SystemCfg: {
    btnClickSound: sound('click'),
    versionCode: 1,
    innerResRootUrl: '',
    outerResRootUrl: '',
    NotNotchDevs: [],
    NotchDevs: [],
  },
  // The prepared developer of the local server. A published archive names nobody.
  GMs: [{ id: 'developer', debug: 3 }],
  // Players ask nobody yet. Whoever publishes the game opens it, and enters its group below.
  Occ: { service: 'all' },
  // The world's build writes down the files of each package.
  PackageLoadCfg: { gameUI: pack('GameUI'), frameEffect: pack('FrameEffect'), animEffect0: pack('EggBox') },
  MiniCfg: {
    TimeFormat: {
      HMS: '{h=0}{th=时}{m=0}{tm=分}{s=0}{ts=秒}',
      MS: '{m=0}{tm=分}{s=0}{ts=秒}',
      T_DHM: '{d=0}{td=天}{h=0}{th=时}{m=0}{tm=分}',
      td: '天',
      th: '时',
      tm: '分',
      ts: '秒',
    },
    Tip: {
      info: 'UI/OutLoad/tip_info.png',
      success: 'UI/OutLoad/tip_success.png',
      warn: 'UI/OutLoad/tip_warn.png',
      error: 'UI/OutLoad/tip_error.png',
      little: 'little',
    },
  },
  MixCfg: {
    maxCoin: 9_999_999_999,
    coinKeep: 6,
    maxDiamond: 9_999_999,
    diamondKeep: 5,
    maxPopular: 9_999_999,
    popularKeep: 5,
    DragDist: 640,
    vornBoxHandMin: 1,
    vornBoxHandMax: 4,
    // No real group's number begins with 0: the one of the publisher's own group belongs here.
    qqGroup: '0123456789',
  },
  SoundCfg: {
    bg: music('park'),
    battleBg: music('battle'),
    fishBg: music('fishing'),
    createVorn: sound('hatch'),
    lvUpSound: sound('levelup'),
    rewardSound: sound('reward'),
    moneyIncrease: sound('coin'),
    digStone: sound('chisel'),
    breakStone: sound('break'),
    battleWin: sound('win'),
    battleLose: sound('lose'),
    takes: ['click', 'coin', 'reward', 'chisel', 'break', 'hop', 'blow'].map((name) => takeNames(name).map(soundFile)),
    // A dozen coins land in a third of a second, and the sound of the gift comes with the last one.
    setting: { trafficCtrlDur: 0.03, trafficCtrlNum: 5 },
  },
  ParticleCfg: {
    Camera: { default: { size: 1280, pos: { x: 0, y: 0, z: 100 }, color: '#000000' } },
    particles: effects.map((name) => ({ name, path: effectFile(name) })),
  },
  ItemFlyCfg: {
    Fly: {
      iconPool: 20,
      default: flight,
      effect1: { ...flight, speed: [700, 950] },
      popularIcon: { ...flight, width: 48, height: 48 },
      throw: { ...flight, fov: [-70, -40], speed: [500, 700], dur: 0.6, toScale: 1, res: ui(itemPicture(item.coin)) },
    },
    CoinFlyNum: [
      { floor: 5, num: 12 },
      { floor: 1, num: 9 },
      { floor: 0.2, num: 6 },
      { floor: 0, num: 4 },
    ],
    FlyNum: [
      { floor: 20, num: 8 },
      { floor: 5, num: 5 },
      { floor: 2, num: 2 },
      { floor: 0, num: 1 },
    ],
  },
  AppGuide: { miniGame: { rewards: [{ id: item.diamond, num: 30 }] } },
  GameBoxCfg: { GameList: [], EntryList: '' },
  SubscribeMsgCfg: { MsgArray: [], Msgs: {}, digCount: 3 },
  UIOpEffect: {},
  ColorCfg: {},
  HabitatUpdateCfg: {},
  LanCfg: {},
  Laya: {},
  ReportCfg: {},
};
