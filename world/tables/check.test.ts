import { describe, expect, it } from 'vitest';
import { checkConfig } from './check';
import { columns } from './columns';
import { makeConfig } from './index';
import { missionSheet } from './targets';
import type { Cell, ConfigSections, SheetName } from './types';

/** Puts a value into a sheet's cell, found by the row's first cell and the column's name. */
function put(config: ConfigSections, sheet: SheetName, row: Cell, column: string, value: Cell) {
  const line = config.Tables[sheet].find(([key], i) => i > 0 && key === row)!;
  line[Object.keys(columns[sheet]).indexOf(column)] = value;
}

const faultsAfter = (change: (config: ConfigSections) => void) => {
  const config = makeConfig();
  change(config);
  return checkConfig(config);
};

it('finds nothing wrong with the game’s own tables', () => {
  expect(checkConfig(makeConfig())).toEqual([]);
});

describe('a wrong cell of a sheet', () => {
  it.each<[sheet: SheetName, row: Cell, column: string, value: Cell, says: string]>([
    ['vorn', 10023, 'model', 77, 'there is no figure 77'],
    ['vorn', 10021, 'parts', '2999901', 'there is no fossil 29999'],
    ['vorn', 10012, 'upgradeCost', 300, '300 must be written as text'],
    ['vorn', 10012, 'level', 4, 'should be the level after row 10011'],
    ['fossil', 20051, 'part', '200511,200512,200519', 'there is no fragment 200519'],
    ['fragment', 200512, 'fossilId', 5, 'no fragment is piece 2'],
    ['digLevel', 2, 'existVorn', '10031,10049', 'there is no first-level vorn 10049'],
    ['digLevel', 2, 'existVorn', '10031,10041,10051', '3 species, its sign shows 2'],
    ['digLevel', 3, 'pool3', '2005300,2006300', 'nothing can be drawn'],
    ['digLevel', 3, 'itemPool', 11.7, 'must be written as text'],
    ['digLevel', 4, 'items', '12,30', 'too full'],
    ['digLevel', 4, 'pool2', '2007203', 'fossil 20082 of vorn 10081 lies in no pool'],
    ['mission', 18, 'target', 11, 'blocks park level 16, only 8 species'],
    ['mission', 21, 'target', '1,3', 'no target before asks for the 10 species'],
    ['mission', 4, 'target', 10016, 'vorns reach level '],
    ['mission', 21, 'reward', '77,4', 'there is no item 77'],
    ['level', 6, 'hpFactors', '1', 'has 1 entries, npcIds has 2'],
    ['chapter', 2, 'levels', '6,7,8,9,99', 'there is no battle level 99'],
    ['talent', 1004, 'parents', '1099', 'there is no talent 1099'],
    ['npc', 3, 'vornId', 10039, 'there is no vorn 10039'],
    ['collection', 403, 'upgradeNum', 0, 'should be above 0'],
    ['habitat', 9, 'output', 0.1, 'doesn’t rise'],
    ['habitat', 7, 'advanceCost', 20, 'an advance brings the next of 5 stars'],
    ['habitat', 40, 'advanceCost', 20, 'an advance brings the next of 5 stars'],
    ['customer', 5, 'model', null, 'is empty'],
  ])('%s, row %s, column %s', (sheet, row, column, value, says) => {
    const lines = faultsAfter((config) => put(config, sheet, row, column, value));
    expect(lines).toContainEqual(expect.stringContaining(says));
    if (column !== 'fossilId' && column !== 'pool2') {
      expect(lines.join('\n')).toContain(`${sheet}, row ${row}, column ${column}: `);
    }
  });
});

describe('a wrong entry of a section', () => {
  it.each<[line: string, change: (config: ConfigSections) => unknown]>([
    [
      'FuncList, fish.complete.guide: there is no guide Angeln',
      (c) => (c.FuncList.fish.complete = { guide: 'Angeln' }),
    ],
    [
      `FuncList, boom.condition.parkLevel: 777, but there are ${missionSheet.length - 1} targets`,
      (c) => (c.FuncList.boom.condition!.parkLevel = 777),
    ],
    ['SpVornCfg, spVorn[1].id: there is no first-level vorn 11012', (c) => (c.SpVornCfg.spVorn[1].id = 11012)],
    [
      'FishingLevelCfg, lv2.quality1.rewards.normal[0].id: there is no fishing reward 55',
      (c) => (c.FishingLevelCfg.lv2.quality1.rewards.normal[0].id = 55),
    ],
    [
      'SceneCfg, building.layout[7].theme: there is no theme theme_sea',
      (c) => (c.SceneCfg.building.layout[7].theme = 'theme_sea'),
    ],
    ['SceneCfg, building.layout[6].type: should be 3', (c) => (c.SceneCfg.building.layout[6].type = 2)],
    [
      'SevenDayLoginCfg, FirstRewards[6].rewardId: there is no vorn 11049',
      (c) => (c.SevenDayLoginCfg.FirstRewards[6].rewardId = 11049),
    ],
    ['ShopPoorItems[1], shopGlobalID: there is no shop offer 7', (c) => (c.ShopPoorItems[1].shopGlobalID = 7)],
    [
      'CustomerCfg, itemCustomerCfgs[0].freePromote: there is no reward point Tip',
      (c) => (c.CustomerCfg.itemCustomerCfgs[0].freePromote = 'Tip'),
    ],
    [
      'SelfTriggerGuideStep, Dig.breakStone: step 2 doesn’t wait for the game',
      (c) => (c.SelfTriggerGuideStep.Dig.breakStone = 2),
    ],
    [
      'GuideCfg, Battle[0].btn: there is no guide target door',
      (c) => ((c.GuideCfg.Battle as { btn: string }[])[0].btn = 'door'),
    ],
    ['ItemTable[8], useArgs[0].type: there is no species 31', (c) => (c.ItemTable[8].useArgs = [{ type: 31, w: 1 }])],
    [
      'vorn: species 10 has no rows yet',
      (c) => (c.Tables.vorn = c.Tables.vorn.filter(([id]) => !String(id).startsWith('1010'))),
    ],
    ['SceneCfg, moneyAddInterval: 0 should be a number above 0', (c) => (c.SceneCfg.moneyAddInterval = 0)],
    [
      'ExploreCfg, quality[1].upgradeProb: an explorer could come out no better',
      (c) => (c.ExploreCfg.quality[1].upgradeProb = [0, 1, 2, 1]),
    ],
    [
      'HopscotchLevelCfg, lv1.spBlock: from block 7 a piece walks for ever',
      (c) => (c.HopscotchLevelCfg.lv1.spBlock[4].block = 9),
    ],
    [
      'InitCfg, NewPlayerReward: who owns a bomb never sees the shop step of the guide UseBoom',
      (c) => c.InitCfg.NewPlayerReward.push({ id: 4, num: 1 }),
    ],
    [
      'DigLevelCfg, spLevel1_1.distribution: fragment 200112 lies nowhere',
      (c) => (c.DigLevelCfg.spLevel1_1.distribution[1][1] = null),
    ],
    [
      'AICfg, HabitatVorn.SM0.eat: there is no state sleep',
      (c) => (c.AICfg.HabitatVorn.SM0.eat = { act: 'actor', dur: 1, next: 'sleep' }),
    ],
  ])('%s', (line, change) => {
    expect(faultsAfter(change)).toContain(line);
  });
});

it('names what is missing altogether, and reads no further', () => {
  const lines = faultsAfter((config) => {
    config.Tables.habitat = undefined as never;
    config.GMs = {} as never;
    config.PlayerData = {} as never;
  });
  expect(lines).toEqual([
    'GMs: should be a list, is object',
    'Tables, habitat: the sheet or its header is missing',
    'PlayerData: must be absent, or it replaces every player’s data',
  ]);
});

it('names the section of a part that is missing within', () => {
  const lines = faultsAfter((config) => {
    config.BattleCfg.skillInfos = undefined as never;
  });
  expect(lines).toContainEqual(expect.stringMatching(/^BattleCfg: lacks a part/));
});

it('compares with what is made', () => {
  const made = { pictures: new Set<string>(), components: new Set<string>(), files: new Set<string>() };
  const lines = checkConfig(makeConfig(), made);
  expect(lines).toContain('digLevel, row 2, column ledgeChooseUI: there is no component Ledge2');
  expect(lines).toContain('vorn, row 10012, column headIcon: there is no ui://GameUI/vorn_1_2_head');
  expect(lines).toContain('SoundCfg, bg.url: there is no sound/park.mp3');
  expect(lines).toContain('AnimCfg[0], res: there is no rig/vorn_1_1');
});

it('makes the configuration anew each time, since the game writes into its own', () => {
  const first = makeConfig();
  first.Tables.vorn[1][1] = 'changed';
  expect(makeConfig().Tables.vorn[1][1]).not.toBe('changed');
});
