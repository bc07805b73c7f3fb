import type { ComponentDef } from '../../format/screen';
import { vornRig } from '../../names';
import { anchor, bar, button, heading, image, line, note, popup } from '../pieces/index';
import type { ScreenStates } from '../states';

/** A short film of the park's own, where there are no others. */
const clip = popup({
  name: 'ClipDlg',
  title: '公园小短片',
  height: 520,
  children: [
    image('stage_sunny', { x: 26, y: 62, width: 604, height: 280 }),
    anchor('actor', 60, 306),
    heading('', { x: 40, y: 350, width: 576, height: 48 }, { name: 'words', size: 32, align: 'center', fit: 'shrink' }),
    bar('time', 'teal', { x: 88, y: 406, width: 480, height: 28 }, { thin: true }),
    note('看完就能领取奖励', { x: 40, y: 440, width: 576, height: 36 }, { align: 'center' }),
  ],
});

const step = (number: number, words: string, y: number) => [
  image('cell', { x: 40, y, width: 96, height: 96 }),
  heading(String(number), { x: 40, y: y + 20, width: 96, height: 56 }, { size: 44, align: 'center' }),
  line(words, { x: 156, y: y + 18, width: 460, height: 60 }, { size: 26, valign: 'middle' }),
];

/** How to find the game again in the host's own list, and a reward for doing so. */
const myMiniGame = popup({
  name: 'MyMiniGameDlg',
  title: '我的小程序',
  height: 560,
  children: [
    ...step(1, '点右上角的“···”', 66),
    ...step(2, '选“添加到我的小程序”', 178),
    ...step(3, '从“我的小程序”回到公园，领取奖励', 290),
    button('getBtn', '领取奖励', 'leaf', { x: 178, y: 420, width: 300, height: 96 }),
  ],
});

export const promotionsComponents: ComponentDef[] = [clip, myMiniGame];

export const promotionsStates: ScreenStates = {
  ClipDlg: { actor: { rig: vornRig(2, 2), scale: 1 }, words: '石角沃恩出来散步了', time: [60, 100] },
};
