import type { ChildDef, ComponentChild, ComponentDef } from '../../format/screen';
import { ui } from '../../names';
import { buttonIcon } from './buttons';
import { component } from './component';
import { image } from './frames';
import { on } from './looks';
import { type Box, brightFigure, figure, type More, stretch, title } from './texts';

/** Code puts a tab's red dot so far to the right of the button, and below its top: the face reaches there. */
const tabRoom = { right: 12, top: 20 };

/** Tabs above a panel; each press turns the controller to the page of the same place. Their feet stand on the panel's edge. */
export function tabs(
  controller: string,
  entries: readonly { name?: string; words: string; page: string | number }[],
  { x = 32, width = 200, gap = 12 } = {},
): ChildDef[] {
  return entries.map(
    ({ name, words, page }, i): ComponentChild =>
      component('btn_tab', {
        name,
        title: words,
        x: x + i * (width + gap),
        y: -74 - tabRoom.top,
        width: width - tabRoom.right,
        height: 84 + tabRoom.top,
        drives: { controller, page },
      }),
  );
}

export type BarColour = 'leaf' | 'amber' | 'coral' | 'teal' | 'lagoon';

/** A bar with figures in its middle, 42 high; without them 28. */
export const bar = (
  name: string,
  colour: BarColour,
  box: Box,
  more: More<ComponentChild> & { thin?: boolean } = {},
): ChildDef => {
  const { thin, ...rest } = more;
  return component(`bar_${colour}${thin ? '_slim' : ''}`, { name, ...box, ...rest });
};

/** A pill of the money bar: icon, figure and, where it leads to the shop, a plus. Both its height and touch area are 72. */
export const chip = (
  name: string,
  icon: string,
  value: string,
  box: { x: number; y: number; width: number },
  plus = false,
): ChildDef => component(plus ? 'chip_plus' : 'chip_plain', { name, title: value, icon: ui(icon), height: 72, ...box });

/** The red dot that code shows and hides; its centre lies at x, y. */
export const redDot = (name: string, x: number, y: number, more: More = {}): ChildDef =>
  component('dot_fixed', { name, x: x - 16, y: y - 16, width: 32, height: 32, touchable: false, ...more });

/** The hand that points at something until it was understood; x, y is where the finger points. */
export const hand = (name: string, x: number, y: number, more: More = {}): ChildDef =>
  component('hand', { name, x: x - 24, y: y - 12, width: 110, height: 120, touchable: false, visible: false, ...more });

/** A switch that keeps its state. */
export const toggleSwitch = (name: string, x: number, y: number): ComponentChild =>
  component('btn_switch', { name, x, y, width: 132, height: 72 });

function progress(name: string, colour: BarColour, slim: boolean): ComponentDef {
  const height = slim ? 28 : 42;
  const edge = 6;
  const thin = slim ? '_thin' : '';
  const inside = { x: edge, y: edge, width: 300 - edge * 2, height: height - edge * 2 };
  return {
    name,
    kind: 'progress',
    width: 300,
    height,
    children: [
      image(`bar_trough${thin}`, { x: 0, y: 0, width: 300, height }, { follow: stretch }),
      image(`bar_${colour}${thin}`, inside, { name: 'fill', follow: stretch }),
      ...(slim
        ? []
        : [brightFigure('', { x: 0, y: -2, width: 300, height }, { name: 'title', size: 26, follow: stretch })]),
    ],
  };
}

const chipOf = (name: string, plus: boolean): ComponentDef => ({
  name,
  kind: 'button',
  width: 164,
  height: 72,
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    image('chip', { x: 26, y: 8, width: 138, height: 56 }, { follow: [{ x: 'stretch' }] }),
    { ...buttonIcon({ x: 0, y: 7, width: 58, height: 58 }), follow: undefined },
    figure(
      '0',
      { x: 58, y: 11, width: plus ? 68 : 94, height: 48 },
      { name: 'title', align: 'center', fit: 'shrink', follow: [{ x: 'stretch' }] },
    ),
    ...(plus ? [image('plus', { x: 128, y: 19, width: 32, height: 32 }, { follow: [{ x: 'right' }] })] : []),
  ],
});

export const controlComponents: ComponentDef[] = [
  {
    name: 'btn_tab',
    kind: 'button',
    button: 'radio',
    width: 200 - tabRoom.right,
    height: 84 + tabRoom.top,
    controllers: [{ name: 'button', pages: ['up', 'down', 'selected'] }],
    children: [
      image(
        'tab_off',
        { x: 0, y: tabRoom.top + 6, width: 200, height: 72 },
        { follow: stretch, pages: on('button', 'up', 'down') },
      ),
      image(
        'tab_on',
        { x: 0, y: tabRoom.top, width: 200, height: 84 },
        { follow: stretch, pages: on('button', 'selected') },
      ),
      title(
        '',
        { x: 12, y: tabRoom.top + 8, width: 176, height: 64 },
        {
          name: 'title',
          size: 34,
          fit: 'shrink',
          outline: '#6B3328',
          follow: stretch,
          pages: [
            {
              controller: 'button',
              set: {
                selected: { colour: '#4A2A38', outline: '#FFF4DC' },
                default: { colour: '#FFFFFF', outline: '#6B3328' },
              },
            },
          ],
        },
      ),
    ],
  },
  ...(['leaf', 'amber', 'coral', 'teal', 'lagoon'] as const).flatMap((colour) => [
    progress(`bar_${colour}`, colour, false),
    progress(`bar_${colour}_slim`, colour, true),
  ]),
  chipOf('chip_plain', false),
  chipOf('chip_plus', true),
  {
    name: 'btn_switch',
    kind: 'button',
    button: 'check',
    width: 132,
    height: 72,
    controllers: [{ name: 'button', pages: ['up', 'selected'] }],
    children: [
      image('switch_off', { x: 4, y: 8, width: 124, height: 56 }, { pages: on('button', 'up') }),
      image('switch_on', { x: 4, y: 8, width: 124, height: 56 }, { pages: on('button', 'selected') }),
      image(
        'switch_knob',
        { x: 0, y: 4, width: 64, height: 64 },
        {
          pages: [
            {
              controller: 'button',
              set: { up: { x: 0 }, selected: { x: 68 } },
              ease: { seconds: 0.2, curve: 'quadOut' },
            },
          ],
        },
      ),
    ],
  },
  {
    name: 'btn_check',
    kind: 'button',
    button: 'check',
    width: 72,
    height: 72,
    controllers: [{ name: 'button', pages: ['up', 'selected'] }],
    children: [
      image('field', { x: 8, y: 8, width: 56, height: 56 }),
      image('check', { x: 12, y: 10, width: 52, height: 44 }, { pages: on('button', 'selected') }),
    ],
  },
];

export const starRow = (x: number, y: number, lit: number, count = 5, size = 36): ChildDef[] =>
  Array.from({ length: count }, (_, i) =>
    image(i < lit ? 'star' : 'star_dark', { x: x + i * (size - 2), y, width: size, height: size }),
  );
