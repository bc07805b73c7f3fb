import type { ComponentDef } from '../../format/screen';
import { img, levelBadge, ui, vornPicture } from '../../names';
import {
  brightFigure,
  button,
  framedList,
  heading,
  image,
  levelMark,
  note,
  paragraph,
  picture,
  popup,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Sits in its own straw. */
const cell: ComponentDef = {
  name: 'NestCell',
  width: 142,
  height: 142,
  children: [
    picture('vorn', { x: 4, y: -2, width: 134, height: 128 }, { valign: 'bottom' }),
    image('nest_litter', { x: -3, y: 92, width: 148, height: 44 }, { touchable: false }),
    brightFigure(
      '1级',
      { x: 47, y: 102, width: 90, height: 36 },
      { name: 'level', size: 26, align: 'left', letterSpacing: 16 },
    ),
    // On the figure with which the words begin: they leave room for it.
    levelMark(34, 92),
  ],
};

const nest = popup({
  name: 'VornNestDlg',
  title: '沃恩的窝',
  height: 450,
  children: [
    ...framedList(
      'list',
      ui('NestCell'),
      { x: 26, y: 66, width: 604, height: 304 },
      { ground: 'stage_nest', flow: 'wrap-row', align: 'center', valign: 'bottom', gap: [2, 0] },
    ),
    note(
      '围栏住满了，它们在窝里等位子。升级围栏就能搬进去。',
      { x: 26, y: 384, width: 604, height: 44 },
      { align: 'center' },
    ),
  ],
});

/** Someone moved into the nest because the habitat is full. */
const doctor = popup({
  name: 'DoctorDlg',
  title: '住不下啦',
  height: 620,
  close: false,
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
    image('nest_meadow', { x: 202, y: 117, width: 250, height: 198 }),
    image('nest_eyes', { x: 300, y: 252, width: 56, height: 34 }),
    heading('', { x: 60, y: 332, width: 536, height: 52 }, { name: 'txt', size: 38, align: 'center', fit: 'shrink' }),
    paragraph(
      '刚来公园，围栏里却没有空位了，\n它先到窝里等着。把围栏升级，就能搬进去！',
      { x: 36, y: 388, width: 584, height: 80 },
      { size: 26, align: 'center' },
    ),
    button('confirmBtn', '知道了', 'leaf', { x: 36, y: 484, width: 282, height: 96 }),
    button('upgradeBtn', '升级围栏', 'amber', { x: 338, y: 484, width: 282, height: 96 }),
  ],
});

export const nestComponents: ComponentDef[] = [cell, nest, doctor];

export const nestStates: ScreenStates = {
  VornNestDlg: {
    list: [1, 1, 2, 3, 1].map((level) => ({
      level: `${level}级`,
      badge: ui(levelBadge(4, level)),
      vorn: img(vornPicture(4, level, 'portrait')),
    })),
  },
  DoctorDlg: { txt: '石角沃恩' },
};
