import type { ComponentDef } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import { bar, button, countCell, framedList, heading, image, line, note, on } from '../pieces/index';
import type { ScreenState } from '../states';
import { shownRow } from './row';

const width = 604;
const prizeHeight = 176;
const rows = { x: 0, y: prizeHeight + 12, width, height: 800 - prizeHeight - 12 };

/** What today's missions pay, and above them what the day pays for having done enough of them. */
const dailyMissions: ComponentDef = {
  name: 'DailyMissions',
  width,
  height: rows.y + rows.height,
  opaque: false,
  controllers: [{ name: 'ctrl', pages: ['已领取', '可领取', '未完成'], page: 2 }],
  children: [
    image('card_gold', { x: 0, y: 0, width, height: prizeHeight }),
    heading('每日大奖', { x: 28, y: 12, width: 200, height: 44 }, { size: 32 }),
    {
      type: 'list',
      name: 'finishRwdList',
      cell: ui('DailyPrize'),
      x: 26,
      y: 58,
      width: 372,
      height: 52,
      flow: 'row',
      gap: [16, 0],
    },
    bar('progressBar', 'leaf', { x: 26, y: 118, width: 372, height: 42 }, { pages: on('ctrl', '未完成') }),
    line('任务都做好啦，快来领奖！', { x: 28, y: 118, width: 380, height: 42 }, { pages: on('ctrl', '可领取') }),
    line('今天的大奖领走啦，明天见！', { x: 28, y: 118, width: 380, height: 42 }, { pages: on('ctrl', '已领取') }),
    button('getBtn', '领大奖', 'leaf', { x: 416, y: 46, width: 164, height: 92 }, { pages: on('ctrl', '可领取') }),
    note(
      '领取任务奖励\n攒满进度',
      { x: 410, y: 50, width: 176, height: 80 },
      { align: 'center', leading: 4, pages: on('ctrl', '未完成') },
    ),
    image('check', { x: 456, y: 54, width: 84, height: 71 }, { pages: on('ctrl', '已领取') }),
    ...framedList('missionList', ui('MissionRow'), rows, { gap: [0, 8], follow: [{ y: 'stretch' }] }),
  ],
};

export const dailyComponents: ComponentDef[] = [
  countCell('DailyPrize', { icon: 'icon', number: 'num', width: 178 }),
  dailyMissions,
];

export const dailyState: ScreenState = {
  'DailyMissionCom/progressBar': [3, 6],
  'DailyMissionCom/finishRwdList': [
    { icon: ui(itemPicture(2)), num: 'X20' },
    { icon: ui(itemPicture(1)), num: 'X12.5K' },
  ],
  'DailyMissionCom/missionList': [
    shownRow({
      title: '挖掘',
      goal: 'dig',
      done: [10, 10],
      desc: '挖掘10次。',
      reward: [2, '5'],
      state: '未领取',
    }),
    shownRow({
      title: '复活',
      goal: 'revive',
      done: [0, 1],
      desc: '拼好化石，复活1只沃恩。',
      reward: [2, '3'],
      state: '未完成',
    }),
    shownRow({
      title: '修围栏',
      goal: 'habitat',
      done: [5, 5],
      desc: '升级5次围栏。',
      reward: [1, '5000'],
      state: '已完成',
    }),
    shownRow({ title: '联赛', goal: 'event', done: [0, 2], desc: '16级解锁', reward: [2, '4'], state: '未解锁' }),
  ],
};
