import type { ChildDef, ComponentDef } from '../../format/screen';
import { type Goal, goalPicture, itemPicture, ui } from '../../names';
import { button, figure, grow, heading, image, on, paragraph, picture, rowGround, track } from '../pieces/index';
import type { ScreenState } from '../states';

const size = { width: 584, height: 146 };

const action = { x: 424, y: 57, width: 148, height: 74 };

const inside: ChildDef[] = [
  image('cell', { x: 14, y: 15, width: 112, height: 112 }),
  picture('icon', { x: 26, y: 25, width: 88, height: 88 }),
  heading(
    '{title=挖掘}  {cur=0}/{need=10}',
    { x: 140, y: 14, width: 284, height: 44 },
    { name: 'progressTxt', size: 30, fit: 'shrink', template: true },
  ),
  paragraph('', { x: 140, y: 62, width: 276, height: 70 }, { name: 'desc', size: 23, leading: 3 }),
  picture('rewardIcon', { x: 424, y: 10, width: 44, height: 44 }),
  // Where things are counted, and not what they are worth.
  figure('X', { x: 470, y: 8, width: 18, height: 48 }, { name: 'times', visible: false }),
  figure('1', { x: 488, y: 8, width: 86, height: 48 }, { name: 'rewardNum', fit: 'shrink' }),
  button('', '领取', 'leaf', action, { pages: on('state', '未领取') }),
  button('', '前往', 'lagoon', action, { pages: on('state', '未完成') }),
  image('check', { x: 466, y: 72, width: 64, height: 54 }, { pages: on('state', '已完成') }),
  image('lock', { x: 466, y: 66, width: 64, height: 64 }, { pages: on('state', '未解锁') }),
];

/**
 * A goal. Pressed anywhere it pays what was reached, or leads to where there is something to do for it.
 */
export const missionRow: ComponentDef = {
  name: 'MissionRow',
  ...size,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'state', pages: ['未领取', '未完成', '已完成', '未解锁'], page: 1 }],
  children: [
    ...rowGround(size.width, size.height, {
      controller: 'state',
      pages: { card_gold: ['未领取'], card: ['未完成'], card_grey: ['已完成', '未解锁'] },
    }),
    ...inside,
  ],
  transitions: [
    {
      name: 'disappear',
      tracks: [track(undefined, 'alpha', [0, 1, 'linear'], [0.25, 0])],
    },
    {
      name: 'out',
      tracks: grow(undefined, [0, 0.7, 'backOut'], [0.3, 1]),
    },
  ],
};

export interface Shown {
  title: string;
  goal: Goal;
  done: [cur: number, need: number];
  desc: string;
  reward: [item: number, count: string];
  state: string;
}

/** A row as the previews show it. */
export const shownRow = ({ title, goal, done: [cur, need], desc, reward, state }: Shown): ScreenState => ({
  state,
  icon: ui(goalPicture(goal)),
  progressTxt: `${title}  ${cur}/${need}`,
  desc,
  rewardIcon: ui(itemPicture(reward[0])),
  rewardNum: reward[1],
});
