import type { ComponentDef } from '../../format/screen';
import { battleTypePicture, img, itemLargePicture, itemPicture, ui, vornPicture } from '../../names';
import type { ScreenStates } from '../states';
import { chapterComponents } from './chapters';
import { fieldComponents } from './field';
import { fighterComponents } from './fighters';
import { resultComponents } from './results';

export const battleComponents: ComponentDef[] = [
  ...fighterComponents,
  ...fieldComponents,
  ...chapterComponents,
  ...resultComponents,
];

const fighter = (species: number, type: number, life: number, power: string, state = 0) => ({
  icon: img(vornPicture(species, 3, 'portrait')),
  'n3/typeIcon': ui(battleTypePicture(type, 'icon')),
  n3: [life, 1] as [number, number],
  n20: `战${power}`,
  state,
  isGod: species >= 100 ? 1 : 0,
});

const item = (id: number) => ui(itemLargePicture(id));
const promise = {
  rewardIcon: ui(itemPicture(14)),
  rewardNum: '+30',
  rewardIcon2: ui(itemPicture(2)),
  rewardNum2: '+20',
};

export const battleStates: ScreenStates = {
  BattleDlg: {
    'topPart/money': '12.4K',
    'topPart/diamond': '30',
    'topPart/chapterId': '2',
    'topPart/n10': '8420',
    'topPart/n12': '7960',
    'topPart/list': [{ state: 0 }, { state: 0 }, { state: 1, n4: true }, { state: 2 }, { state: 2 }],
  },
  ChapterChooseDlg: {
    list: [
      { chapterId: '1', n3: '5/5', state: 0 },
      { chapterId: '2', n3: '2/5', n20: '出场战力  800', state: 1, ...promise },
      { chapterId: '3', state: 2 },
    ],
  },
  BattleVornChooseDlg: {
    list: [
      fighter(100, 1, 1, '12680'),
      fighter(10, 1, 0.6, '8420'),
      fighter(8, 2, 0, '7960', 1),
      fighter(6, 3, 1, '6015'),
      fighter(2, 2, 0, '3110', 2),
    ],
  },
  LevelEndDlg: {
    state: 1,
    rewardList: [
      { n0: item(14), n1: '技能点X12' },
      { n0: item(1), n1: '12500' },
      { n0: img(vornPicture(2, 1, 'portrait')), n1: '石角沃恩化石' },
    ],
  },
  ChapterEndDlg: {
    rewardList: [
      { n0: item(14), n1: '技能点X30' },
      { n0: item(2), n1: '20' },
    ],
  },
};
