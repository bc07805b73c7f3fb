import type { ComponentDef, PackageDef } from '../format/screen';
import { button, costButton, heading, popup, redDot, tabs, videoButton } from './pieces/index';

/** Every shared piece on one screen, to see at once what a change does to all of them. */
const pieces: ComponentDef = popup({
  name: 'Sampler',
  title: '零件样品',
  height: 900,
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['left', 'right'] }],
  children: [
    ...tabs('toggle', [
      { words: '按钮', page: 'left' },
      { words: '格子', page: 'right' },
    ]),
    heading('大按钮', { x: 32, y: 36, width: 300, height: 44 }),
    ...costButton(
      { button: 'pay', icon: 'payIcon', number: 'payNumber' },
      '升级',
      { x: 28, y: 84, width: 290, height: 104 },
      { cost: '1,250' },
    ),
    videoButton('video', '免费升级', { x: 338, y: 84, width: 290, height: 104 }),
    button('take', '领取', 'leaf', { x: 28, y: 200, width: 190, height: 96 }),
    button('go', '前往', 'lagoon', { x: 232, y: 200, width: 190, height: 96 }),
    button('leave', '离开', 'coral', { x: 436, y: 200, width: 190, height: 96 }),
    redDot('', 212, 208),
  ],
});

export const sampler: PackageDef = { name: 'Sampler', path: 'UI/Sampler/Sampler', components: [pieces] };
