import { wellFootSize } from '../../art/interface/panels';
import { type Company, companyEdge } from '../../art/people/company';
import type {
  ChildDef,
  ComponentDef,
  ControllerDef,
  FollowDef,
  ImageChild,
  ListChild,
  ScrollDef,
  TransitionDef,
} from '../../format/screen';
import { signAt } from './buttons';
import { company, type Perch } from './company';
import { component } from './component';
import { type Box, type More, paragraph, ribbonLine, stretch, title } from './texts';

export const screenWidth = 720;
export const screenHeight = 1280;
export const fullScreen: Box = { x: 0, y: 0, width: screenWidth, height: screenHeight };

/** Keeps a child where the middle of the screen is, however tall that is. */
export const middle: FollowDef[] = [{ x: 'center', y: 'middle' }];

export const image = (picture: string, box: Box, more: More<ImageChild> = {}): ImageChild => ({
  type: 'image',
  picture,
  ...box,
  ...more,
});

/** A ground that takes presses, so that a tap beside a button doesn't reach the dimmer and close the dialog. */
export const ground = (of: 'panel' | 'panel_low' | 'area', box: Box, more: More = {}): ChildDef =>
  component(`ground_${of}`, { ...box, ...more });

export interface PopupParts {
  name: string;
  /** Fixed title; the text child's name when code writes it: a long one, such as a letter's, stands in two lines. */
  title?: string;
  titleName?: string;
  width?: number;
  /** How far down the content may reach; below that the panel has a foot. Lists end with the panel. */
  height: number;
  /** Room between ribbon and panel for tabs. */
  tabs?: boolean;
  /**
   * Popups stay in the middle of the screen and keep their size, unless they are as tall as it allows ("list": children
   * that say nothing of their own stay at the top), stand everything in proportion to it ("scale"), or grow with the text
   * of this name ("text:msg": what lies below the text moves along).
   */
  fits?: 'list' | 'scale' | `text:${string}`;
  /** Who looks over the panel's edge: at its left end, or right of its tabs. */
  company?: Company;
  /** False for popups that only their own buttons close. */
  close?: boolean;
  /** Seen from the panel's top left corner, back to front. */
  children: ChildDef[];
  /** Behind the panel. */
  behind?: ChildDef[];
  controllers?: ControllerDef[];
  transitions?: TransitionDef[];
  data?: string;
}

/** Air between the lowest button and the panel's edge. */
const foot = 16;

/** Where the money bar ends, which stays on show above popups: inside the hosts, whose menu lies over it. */
const barFoot = 120;

/** Height of a ribbon above its panel: it lies over the panel's edge, or above the tabs. */
const ribbonRise = (tabs: boolean | undefined) => (tabs ? 190 : 62);

/**
 * A popup: panel, ribbon with the title, close button. The window is as large as the screen and lets presses through
 * beside the panel.
 */
export function popup(parts: PopupParts): ComponentDef {
  const { name, width = 656, tabs, fits } = parts;
  const height = parts.height + (fits === 'list' ? 0 : foot);
  const rise = ribbonRise(tabs);
  const left = (screenWidth - width) / 2;
  const above = parts.company ? Math.max(rise, companyEdge) : rise;
  const highest = 150 + rise;
  // A little below the middle, because of the money bar.
  const top = fits === 'list' ? highest : Math.round(Math.max(highest, (screenHeight + 60 - height + rise) / 2));
  const ties = tiesOf(fits);
  const inPanel = (child: ChildDef): ChildDef => ({
    ...child,
    x: child.x + left,
    y: child.y + top,
    follow: child.follow ?? (child.name && fits === `text:${child.name}` ? middle : ties.inside),
  });
  const guest = parts.company && company(parts.company, perchOf(parts), ties.head);
  const ribbonWidth = Math.min(width - 120, 470);
  const ribbon: Box = { x: (width - ribbonWidth) / 2, y: -rise, width: ribbonWidth, height: 116 };
  const head: ChildDef[] = [
    image('ribbon', ribbon, { follow: ties.head }),
    title(
      parts.title ?? '',
      { ...ribbon, x: ribbon.x + 100, width: ribbon.width - 200, y: ribbon.y + 16, height: 76 },
      { name: parts.titleName, size: 44, outline: ribbonLine, wrap: !parts.title, fit: 'shrink', follow: ties.head },
    ),
  ];
  const heading = parts.title === undefined && !parts.titleName ? [] : head;
  return {
    name,
    width: screenWidth,
    height: screenHeight,
    // A lower screen takes as much above the popup as below it.
    leastHeight: fits ? undefined : screenHeight - 2 * Math.min(top - above - barFoot, screenHeight - top - height),
    opaque: false,
    controllers: parts.controllers,
    transitions: parts.transitions,
    data: parts.data,
    children: [
      ...(parts.behind ?? []),
      // Above tabs it hangs clear of the panel, and would cut off the hat of whoever looks over that.
      ...(tabs ? heading : []),
      ...(guest ? [guest.head] : []),
      ground(
        height < 260 ? 'panel_low' : 'panel',
        { x: 0, y: 0, width, height },
        { name: 'panel', follow: ties.panel },
      ),
      ...parts.children,
      ...(tabs ? [] : heading),
      ...(guest ? [guest.hands] : []),
      ...(parts.close === false ? [] : [signAt('close', 'sys_closeButton', width - 62, -36, { follow: ties.head })]),
    ].map(inPanel),
  };
}

/** High panels end below the park's level, so there one leans on the ribbon. */
function perchOf({ width = 656, tabs, fits }: PopupParts): Perch {
  if (tabs) return { x: width - 136, y: 0, turned: true };
  return fits === 'list' ? { x: 198, y: 13 - ribbonRise(tabs) } : { x: 50, y: 0 };
}

/** How panel, head and the rest answer to other screens or longer texts. */
function tiesOf(fits: PopupParts['fits']): Record<'panel' | 'head' | 'inside', FollowDef[]> {
  const head: FollowDef[] = [{ to: 'panel', x: 'left', y: 'top' }];
  if (!fits) return { panel: middle, head: middle, inside: middle };
  if (fits === 'list') return { panel: [{ y: 'stretch' }], head: [], inside: [] };
  if (fits === 'scale') {
    const scaled: FollowDef[] = [{ x: 'center', y: 'scale' }];
    return { panel: scaled, head, inside: scaled };
  }
  const to = fits.slice('text:'.length);
  return { panel: [{ to, y: 'stretch' }], head, inside: [{ to, y: 'bottom' }] };
}

export interface PageParts extends Omit<PopupParts, 'width' | 'height' | 'tabs' | 'behind' | 'fits'> {
  /** Seen from the screen's top left corner; the head takes the first `pageTop`. */
  children: ChildDef[];
}

/** Where a page's own content may begin: above lie the money bar and the title. */
export const pageTop = 216;

/** The dark head of a page, on which the money bar lies. It reaches up under the notch of some phones, below which the page begins. */
export const pageHead: ChildDef = image(
  'page_head',
  { x: 0, y: -200, width: screenWidth, height: 406 },
  { follow: [{ x: 'stretch', y: 'top' }] },
);

/** A page as large as the screen: cream layers and the head, with title and close button below the money bar. */
export function page(parts: PageParts): ComponentDef {
  return {
    name: parts.name,
    width: screenWidth,
    height: screenHeight,
    controllers: parts.controllers,
    transitions: parts.transitions,
    data: parts.data,
    children: [
      image('page_ground', fullScreen, { follow: stretch }),
      ...parts.children,
      pageHead,
      title(
        parts.title ?? '',
        { x: 160, y: 98, width: 400, height: 80 },
        { name: parts.titleName, size: 44, fit: 'shrink' },
      ),
      ...(parts.close === false ? [] : [signAt('close', 'sys_closeButton', 616, 112)]),
    ],
  };
}

/** How high a paragraph gets: Chinese letters fill their square, Latin ones about half. */
function paragraphHeight(words: string, width: number): number {
  // As `paragraph` writes them.
  const [size, leading] = [24, 6];
  const wide = (part: string) => [...part].reduce((sum, letter) => sum + (letter > '\u2000' ? 1 : 0.58), 0);
  // Up to one letter a line stays unused, because marks don't begin a line.
  const lines = words
    .split('\n')
    .reduce((sum, part) => sum + Math.max(1, Math.ceil((wide(part) * size) / (width - size))), 0);
  return Math.ceil(lines * (size * 1.3 + leading));
}

/** A popup in which somebody explains something: numbered pebbles with a paragraph each. */
export function rulesPopup(name: string, words: string, company: Company, rules: readonly string[]): ComponentDef {
  const width = 656;
  const left = 104;
  const room = width - left - 44;
  const children: ChildDef[] = [];
  let y = 84;
  rules.forEach((rule, i) => {
    const height = paragraphHeight(rule, room);
    children.push(
      image('rule_pebble', { x: 40, y: y - 5, width: 48, height: 48 }),
      title(
        String(i + 1),
        { x: 40, y: y - 7, width: 48, height: 48 },
        { face: 'number', size: 26, outline: undefined },
      ),
      paragraph(rule, { x: left, y, width: room, height }),
    );
    y += Math.max(height, 48) + 22;
  });
  return popup({ name, title: words, company, height: y + 50, children });
}

interface Frame {
  ground?: 'well' | 'well_meadow' | 'well_dark' | 'stage_nest' | 'stage_opened';
  /** The old layers are in sight at the foot, and who sleeps in them, until there are cells enough to hide them. */
  deep?: boolean;
}

/** A sunken frame with a list that scrolls in it. */
export function framedList(
  name: string,
  cell: string,
  box: Box,
  { ground: picture = 'well', deep, ...list }: More<ListChild> & { scroll?: ScrollDef } & Frame = {},
): ChildDef[] {
  const edge = 10;
  const { follow, pages } = list;
  const { height } = wellFootSize;
  const foot: Box = { x: box.x + 3, y: box.y + box.height - 3 - height, width: box.width - 6, height };
  return [
    image(picture, box, { follow, pages }),
    ...(deep ? [image('well_foot', foot, { follow: follow && [{ y: 'bottom' }], pages })] : []),
    {
      type: 'list',
      name,
      cell,
      x: box.x + edge,
      y: box.y + edge,
      width: box.width - edge * 2,
      height: box.height - edge * 2,
      flow: 'column',
      align: 'center',
      gap: [12, 12],
      scroll: { direction: 'vertical' },
      ...list,
    },
  ];
}

/** The same for what has just been won: there is light behind it. */
export function litList(name: string, cell: string, box: Box, more?: Parameters<typeof framedList>[3]): ChildDef[] {
  const parts = framedList(name, cell, box, more);
  const size = Math.min(box.width, box.height) - 8;
  const light = { x: box.x + (box.width - size) / 2, y: box.y + (box.height - size) / 2, width: size, height: size };
  return [...parts.slice(0, -1), image('rays', light), ...parts.slice(-1)];
}

export const frameComponents: ComponentDef[] = [
  ...(['panel', 'panel_low'] as const).map(
    (picture): ComponentDef => ({
      name: `ground_${picture}`,
      width: 640,
      height: 240,
      children: [image(picture, { x: 0, y: 0, width: 640, height: 240 }, { follow: stretch })],
    }),
  ),
  { name: 'ground_area', width: 100, height: 100, children: [] },
];
