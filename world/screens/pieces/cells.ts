import type { ChildDef, ComponentDef, LoaderChild } from '../../format/screen';
import { image } from './frames';
import { type Box, brightFigure, line, type More, stretch, title } from './texts';

/** A place for a picture that code names; scaled to fit. */
export const picture = (name: string, box: Box, more: More<LoaderChild> = {}): LoaderChild => ({
  type: 'loader',
  name,
  fit: 'fit',
  align: 'center',
  valign: 'middle',
  touchable: false,
  ...box,
  ...more,
});

type Parts = Partial<Omit<ComponentDef, 'name' | 'children'>> & {
  /** On top of picture and number. */
  children?: ChildDef[];
};

/**
 * A square cell, 132 wide with the room for its ring: a picture and a number at the lower right.
 * `chosen` names a controller whose page 1 puts the ring around it.
 */
export function itemCell(
  name: string,
  { icon, number, chosen, ground = 'cell' }: { icon: string; number?: string; chosen?: string; ground?: string },
  { children = [], controllers = [], ...parts }: Parts = {},
): ComponentDef {
  const whole: Box = { x: 0, y: 0, width: 132, height: 132 };
  const looks = (page: number) => (chosen ? [{ controller: chosen, show: [page] }] : undefined);
  const known = controllers.some((one) => one.name === chosen);
  return {
    name,
    width: 132,
    height: 132,
    controllers: chosen && !known ? [...controllers, { name: chosen, pages: ['plain', 'chosen'] }] : controllers,
    children: [
      image(ground, whole, { pages: looks(0) }),
      ...(chosen ? [image('cell_on', whole, { pages: looks(1) })] : []),
      picture(icon, { x: 20, y: 16, width: 92, height: 92 }),
      ...(number
        ? [brightFigure('1', { x: 20, y: 84, width: 98, height: 36 }, { name: number, align: 'right', size: 26 })]
        : []),
      ...children,
    ],
    ...parts,
  };
}

/** A won or promised thing: picture on light, its line of words or its number below. */
export function rewardCell(
  name: string,
  { icon, words }: { icon: string; words: string },
  { children = [], ...parts }: Parts = {},
): ComponentDef {
  return {
    name,
    width: 150,
    height: 184,
    children: [
      image('cell_reward', { x: 5, y: 0, width: 140, height: 140 }),
      picture(icon, { x: 24, y: 16, width: 102, height: 102 }),
      // White with a dark line: rewards also show over the dimmer.
      title('×1', { x: 0, y: 142, width: 150, height: 42 }, { name: words, size: 28, fit: 'shrink' }),
      ...children,
    ],
    ...parts,
  };
}

/** Icon and number side by side, for costs and small rewards in rows. */
export function countCell(name: string, { icon, number }: { icon: string; number: string }): ComponentDef {
  return {
    name,
    width: 120,
    height: 52,
    children: [
      picture(icon, { x: 0, y: 2, width: 48, height: 48 }),
      line('1', { x: 54, y: 2, width: 66, height: 48 }, { name: number, face: 'number', size: 27, fit: 'shrink' }),
    ],
  };
}

export type CardLook = 'card' | 'card_gold' | 'card_grey';

/** The ground of a list's row. With a controller, its pages choose among plain, golden and grey. */
export function rowGround(
  width: number,
  height: number,
  looks?: { controller: string; pages: Partial<Record<CardLook, (string | number)[]>> },
): ChildDef[] {
  const box: Box = { x: 0, y: 0, width, height };
  if (!looks) return [image('card', box, { follow: stretch })];
  return Object.entries(looks.pages).map(([name, show]) =>
    image(name, box, { follow: stretch, pages: [{ controller: looks.controller, show }] }),
  );
}

/** A quality's look by the page of its controller: page 0 is the plainest. */
export const qualityGround = (controller: string, box: Box, count = 5): ChildDef[] =>
  Array.from({ length: count }, (_, i) => image(`quality_card_${i + 1}`, box, { pages: [{ controller, show: [i] }] }));
