import { type ButtonTone, buttonTones, tone } from '../../art/draw/colour';
import type { ChildDef, ComponentChild, ComponentDef, ControllerDef, ImageChild, PageLook } from '../../format/screen';
import { ui } from '../../names';
import { component } from './component';
import { on } from './looks';
import { type Box, brightFigure, type More, stretch, title } from './texts';

/** Where a text or an icon goes while its button is pressed. */
export const sinks = (y: number, by = 4): PageLook => ({
  controller: 'button',
  set: { down: { y: y + by }, default: { y } },
});

const states: ControllerDef = { name: 'button', pages: ['up', 'down', 'disabled'] };

export const disabledTitle = { colour: '#F3E9DA', outline: buttonTones.stone.text };

/** The three looks of a button's face, stretched over the component. */
export function buttonFace(picture: string, width: number, height: number): ImageChild[] {
  const face = (name: string, page: string): ImageChild => ({
    type: 'image',
    picture: name,
    x: 0,
    y: 0,
    width,
    height,
    follow: stretch,
    pages: on('button', page),
  });
  return [face(picture, 'up'), face(`${picture}_down`, 'down'), face('button_stone', 'disabled')];
}

/** The title of a button: white, with a line in the button's own dark tone, shrinking when too long. */
export function buttonTitle(colour: ButtonTone, box: Box, more: More = {}): ChildDef {
  const { text: outline } = buttonTones[colour];
  return title('', box, {
    name: 'title',
    outline,
    fit: 'shrink',
    follow: stretch,
    pages: [
      sinks(box.y),
      { controller: 'button', set: { disabled: disabledTitle, default: { colour: tone.white, outline } } },
    ],
    ...more,
  });
}

export interface ButtonParts {
  width?: number;
  height?: number;
  /** What lies on the face, beside title and icon. */
  children?: ChildDef[];
  controllers?: ControllerDef[];
  /** Where the title stands; null leaves it out. */
  title?: Box | null;
  /** Where a picture stands that the place or the code sets. */
  icon?: Box;
  transitions?: ComponentDef['transitions'];
}

/** A button of its own, for screens whose code asks for children or pages inside it. */
export function makeButton(name: string, colour: ButtonTone, parts: ButtonParts = {}): ComponentDef {
  const { width = 220, height = 96, icon } = parts;
  // An icon and its words are one group in the middle: the words keep the icon's room free at one side.
  const left = icon ? icon.width + 24 : 16;
  const titleBox =
    parts.title === undefined ? { x: left, y: 4, width: width - left - 16, height: height - 16 } : parts.title;
  return {
    name,
    kind: 'button',
    width,
    height,
    pivot: [0.5, 0.5],
    controllers: [states, ...(parts.controllers ?? [])],
    children: [
      ...buttonFace(`button_${colour}`, width, height),
      ...(icon ? [buttonIcon(icon, { follow: [{ y: 'middle' }, { to: 'title', x: 'letters' }] })] : []),
      ...(titleBox ? [buttonTitle(colour, titleBox)] : []),
      ...(parts.children ?? []),
    ],
    transitions: parts.transitions,
  };
}

/** The picture on a button that its place, or the code, names by address. */
export const buttonIcon = (box: Box, more: More = {}): ChildDef => ({
  type: 'loader',
  name: 'icon',
  fit: 'fit',
  align: 'center',
  valign: 'middle',
  ...box,
  follow: [{ x: 'left', y: 'middle' }],
  pages: [sinks(box.y)],
  ...more,
});

const colours = Object.keys(buttonTones) as ButtonTone[];

/** A round or square one that carries a fixed sign. */
function signButton(name: string, picture: string, size: number, sign: ChildDef): ComponentDef {
  return {
    name,
    kind: 'button',
    width: size,
    height: size,
    pivot: [0.5, 0.5],
    controllers: [{ name: 'button', pages: ['up', 'down'] }],
    children: [...buttonFace(picture, size, size).slice(0, 2), { ...sign, pages: [sinks(sign.y, 3)] }],
  };
}

/** A pebble with a picture, its name below. What code or a screen adds lies on top. */
export function squareButton(
  name: string,
  size: number,
  titleSize: number,
  {
    children = [],
    controllers = [],
    face = 'stone_cream',
    /** Where the name stands when there is no picture. */
    words,
  }: Pick<ButtonParts, 'children' | 'controllers'> & { face?: string; words?: Box } = {},
): ComponentDef {
  const room = size / 6;
  return {
    name,
    kind: 'button',
    width: size,
    height: words ? size : size + 32,
    pivot: [0.5, 0.5],
    controllers: [{ name: 'button', pages: ['up', 'down'] }, ...controllers],
    children: [
      ...buttonFace(face, size, size)
        .slice(0, 2)
        .map((part) => ({ ...part, follow: undefined })),
      {
        ...buttonIcon({ x: room, y: room - 5, width: size - room * 2, height: size - room * 2 }),
        follow: undefined,
      },
      title('', words ?? { x: -16, y: size - 8, width: size + 32, height: 40 }, { name: 'title', size: titleSize }),
      ...children,
    ],
  };
}

export const buttonComponents: ComponentDef[] = [
  ...colours.map((colour) => makeButton(`btn_${colour}`, colour)),
  ...colours.map((colour) =>
    makeButton(`btn_${colour}_icon`, colour, { width: 260, icon: { x: 24, y: 18, width: 52, height: 52 } }),
  ),
  signButton('btn_close', 'round_coral', 80, { type: 'image', picture: 'cross', x: 20, y: 17 }),
  signButton('btn_back', 'round_coral', 80, { type: 'image', picture: 'chevron_left', x: 20, y: 14 }),
  signButton('btn_next', 'round_lagoon', 80, { type: 'image', picture: 'chevron_right', x: 24, y: 14 }),
  signButton(
    'btn_help',
    'round_lagoon',
    80,
    title('?', { x: 10, y: 6, width: 60, height: 60 }, { face: 'number', size: 44, outline: buttonTones.lagoon.text }),
  ),
  squareButton('btn_square', 108, 28),
  squareButton('btn_side', 92, 26),
  /** Nothing to see: makes whatever lies below it a button. */
  { name: 'btn_area', kind: 'button', width: 100, height: 100, children: [] },
];

const place = (of: string, name: string, words: string, box: Box, more: More<ComponentChild>): ComponentChild =>
  component(of, { name, title: words, ...box, ...more });

/** A button with a title. 88 to 100 high looks best; at least 72 is a must. */
export const button = (name: string, words: string, colour: ButtonTone, box: Box, more: More<ComponentChild> = {}) =>
  place(`btn_${colour}`, name, words, box, more);

/** A button with an icon at its left. */
export const iconButton = (
  name: string,
  words: string,
  colour: ButtonTone,
  icon: string,
  box: Box,
  more: More<ComponentChild> = {},
) => place(`btn_${colour}_icon`, name, words, box, { icon: ui(icon), ...more });

/** A button paid by a video or a share; code may change its icon. */
export const videoButton = (name: string, words: string, box: Box, more: More<ComponentChild> = {}) =>
  iconButton(name, words, 'teal', 'icon_video', box, more);

/** "close", "back", "next" or "help", 80 x 80. */
export const signAt = (sign: 'close' | 'back' | 'next' | 'help', name: string, x: number, y: number, more: More = {}) =>
  place(`btn_${sign}`, name, '', { x, y, width: 80, height: 80 }, { title: undefined, ...more });

/** Something invisible that takes presses, over a whole cell for instance. */
export const touchArea = (name: string, box: Box, more: More = {}): ComponentChild =>
  component('btn_area', { name, ...box, ...more });

export interface CostNames {
  button: string;
  icon: string;
  number: string;
  /** Name of the pill, whose controller "price" has the pages "enough" and "short". */
  pill?: string;
}

interface CostOptions {
  colour?: ButtonTone;
  /** A button of the screen's own, when it holds more than a title. */
  of?: string;
  cost?: string;
  icon?: string;
  more?: More;
  /** Pages on which it has a price, when the button stays without one. */
  priced?: PageLook[];
}

/**
 * A button that says its price: title above, a pill with icon and number below. Icon and number are siblings of the
 * button, as the screens' code wants them, and let presses through.
 */
export function costButton(
  names: CostNames,
  words: string,
  box: Box,
  { colour = 'amber', of, cost = '100', icon = 'item_1', more = {}, priced = more.pages }: CostOptions = {},
): ChildDef[] {
  const width = Math.min(box.width - 48, 170);
  const x = box.x + (box.width - width) / 2;
  const y = box.y + box.height - 52;
  const shared = { touchable: false, follow: more.follow, pages: priced };
  // Icon and number are one group in the middle, whatever the price, and the pill grows with them.
  const number = { x: x + width / 2 + 22, y: y + 17, width: 60, height: 34 };
  return [
    place(of ?? `btn_${colour}_cost`, names.button, words, box, more),
    component('cost_pill', {
      name: names.pill,
      x,
      y,
      width,
      height: 34,
      ...shared,
      follow: [{ to: names.number, x: 'stretch', y: 'middle' }],
    }),
    {
      type: 'loader',
      name: names.icon,
      url: ui(icon),
      fit: 'fit',
      align: 'center',
      valign: 'middle',
      x: number.x - number.width / 2 - 46,
      y: y - 3,
      width: 40,
      height: 40,
      ...shared,
      follow: [{ to: names.number, x: 'left', y: 'middle' }],
    },
    brightFigure(cost, number, {
      name: names.number,
      size: 25,
      outline: undefined,
      fit: 'both',
      pivot: [0.5, 0.5],
      anchor: true,
      ...shared,
    }),
  ];
}

/** What `costButton` is made of. */
export const costComponents: ComponentDef[] = [
  ...colours.map((colour) =>
    makeButton(`btn_${colour}_cost`, colour, { height: 104, title: { x: 16, y: 6, width: 188, height: 46 } }),
  ),
  {
    name: 'cost_pill',
    width: 160,
    height: 34,
    controllers: [{ name: 'price', pages: ['enough', 'short'] }],
    children: ['pill_ink', 'pill_red'].map((picture, page) => ({
      type: 'image',
      picture,
      x: 0,
      y: 0,
      width: 160,
      height: 34,
      follow: stretch,
      pages: on('price', page),
    })),
  },
];
