import { battle, chapterSheet, levelSheet, npcSheet, talentSheet } from './battle';
import { creatures, vornSheet } from './creatures';
import { daily } from './daily';
import { digging, digLevelSheet, fossilSheet, fragmentSheet } from './digging';
import { expeditions } from './expeditions';
import { fishing } from './fishing';
import { growth, habitatSheet } from './growth';
import { guides } from './guides';
import { itemTable } from './items';
import { pages } from './pages';
import { collectionSheet } from './relics';
import { sheet } from './rows';
import { shop } from './shop';
import { sideGames } from './sidegames';
import { system } from './system';
import { missionSheet, targets } from './targets';
import type { ConfigSections } from './types';
import { customerSheet, visitors } from './visitors';

const sections: ConfigSections = {
  ...creatures,
  ...digging,
  ...expeditions,
  ...pages,
  ...growth,
  ...visitors,
  ...targets,
  ...daily,
  ...guides,
  ...battle,
  ...fishing,
  ...sideGames,
  ...shop,
  ...system,
  ItemTable: itemTable,
  Tables: {
    vorn: vornSheet,
    fossil: fossilSheet,
    fragment: fragmentSheet,
    mission: missionSheet,
    digLevel: digLevelSheet,
    customer: customerSheet,
    collection: collectionSheet,
    habitat: habitatSheet,
    npc: npcSheet,
    level: levelSheet,
    chapter: chapterSheet,
    redPacket: sheet('redPacket', []),
    talent: talentSheet,
    illegalWords: sheet('illegalWords', [
      { word: '管理员' },
      { word: '官方客服' },
      { word: '代充' },
      { word: '外挂' },
      { word: '赌博' },
    ]),
  },
};

/** The configuration as the archive holds it, made anew at each call: the game writes into its own copy. */
export function makeConfig(): ConfigSections {
  return structuredClone(sections);
}
