import { digLevelPicture, explorerPicture, img, ui } from '../names';
import { digLevels } from './digging';
import { item, relics } from './items';
import type { ConfigSections } from './types';

const buffType = { Time: 1, Coin: 2, Diamond: 3, Fossil: 4, Collection: 5 };

/** Explorers: what they are good at, by quality from plain to legendary. Time is saved, everything else added. */
const kinds = [
  { name: '赶路好手', type: buffType.Time, percent: [-4, -7, -11, -16], desc: '探索时间' },
  { name: '淘金客', type: buffType.Coin, percent: [8, 14, 22, 32], desc: '带回金币' },
  { name: '宝石匠', type: buffType.Diamond, percent: [4, 7, 11, 16], desc: '钻石机会' },
  { name: '化石迷', type: buffType.Fossil, percent: [4, 7, 11, 16], desc: '化石机会' },
  { name: '收藏家', type: buffType.Collection, percent: [2, 4, 6, 9], desc: '藏品机会' },
];

/** Park levels from which a dig level can be explored. */
const opensAt = [13, 17, 21, 26, 32];

export const expeditions: Pick<ConfigSections, 'ExploreCfg'> = {
  ExploreCfg: {
    ledge: digLevels.map(({ id }, i) => ({ ledgeLvl: id, parkLvl: opensAt[i], picture: img(digLevelPicture(id)) })),
    team: [{ id: 1 }, { id: 2 }, { id: 3 }],
    quality: [
      { level: 1, fireBack: 2, upgradeProb: [0, 85, 14, 1] },
      { level: 2, fireBack: 5, upgradeProb: [0, 0, 92, 8] },
      { level: 3, fireBack: 12, upgradeProb: [0, 0, 0, 100] },
      { level: 4, fireBack: 30, upgradeProb: [0, 0, 0, 100] },
    ],
    buff: kinds.map(({ name, type, percent, desc }, i) => ({
      id: i + 1,
      name,
      icon: ui(explorerPicture(i + 1, 'head')),
      bodyIcon: img(explorerPicture(i + 1, 'body')),
      bufferType: type,
      bufferPer: percent,
      desc,
      weights: [10, 10, 10, 10],
    })),
    buffType,
    openFreeExplorers: [
      { quality: 1, buffId: 1 },
      { quality: 2, buffId: 2 },
    ],
    reserveExplorers: [
      { quality: 2, buffId: 4 },
      { quality: 1, buffId: 3 },
      { quality: 3, buffId: 2 },
    ],
    hireQualityProb: [60, 28, 10, 2],
    time: 4 * 3600,
    reduceTime: 1,
    memberCount: 5,
    speedUpTimes: 5,
    reward: { collection: relics.map((id) => ({ id, num: 1, weight: 10 })) },
    newYearOutput: { confNum: 4, prop: 50, ids: [item.lantern, item.blessing] },
    highLv: 3,
    leisureBar: ui('ExplorerIdleBar'),
    workingBar: ui('ExplorerBusyBar'),
    emptyBarItem: ui('ExplorerBlankBar'),
    emptyExplorerItem: ui('ExplorerBlankCell'),
  },
};
