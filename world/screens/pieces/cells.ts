import type { ChildDef, ComponentDef, LoaderChild } from '../../format/screen';
import { image } from './frames';
import { on } from './looks';
import { type Box, brightFigure, figure, line, type More, stretch } from './texts';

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

interface CellNames {
  icon: string;
  number?: string;
  /** A controller whose page 1 puts a ring around the cell. */
  chosen?: string;
  ground?: string;
  /** Width and height, with the room for the ring. */
  size?: number;
  /** Between the edge and the picture; less for pictures that have air around them. */
  edge?: number;
}

/** The level of a vorn; code names its picture. */
export const levelMark = (x: number, y: number) => picture('badge', { x, y, width: 42, height: 48 });

/** A square cell: a picture and a number at the lower right. */
export function itemCell(
  name: string,
  { icon, number, chosen, ground = 'cell', size = 132, edge = size * 0.15 }: CellNames,
  { children = [], controllers = [], ...parts }: Parts = {},
): ComponentDef {
  const whole: Box = { x: 0, y: 0, width: size, height: size };
  const looks = (page: number) => (chosen ? on(chosen, page) : undefined);
  const known = controllers.some((one) => one.name === chosen);
  return {
    name,
    width: size,
    height: size,
    controllers: chosen && !known ? [...controllers, { name: chosen, pages: ['plain', 'chosen'] }] : controllers,
    children: [
      image(ground, whole, { pages: looks(0) }),
      ...(chosen ? [image('cell_on', whole, { pages: looks(1) })] : []),
      picture(icon, { x: edge, y: edge - 4, width: size - edge * 2, height: size - edge * 2 }),
      ...(number
        ? [
            brightFigure(
              '1',
              { x: 14, y: size - 48, width: size - 28, height: 36 },
              { name: number, align: 'right', size: 26 },
            ),
          ]
        : []),
      ...children,
    ],
    ...parts,
  };
}

/**
 * A won or promised thing: picture on light, its line of words or its number below, which is white where it stands over the
 * dimmer. Long words ask for a wider cell.
 */
export function rewardCell(
  name: string,
  { icon, words, width = 150, dimmed = false }: { icon: string; words: string; width?: number; dimmed?: boolean },
  { children = [], ...parts }: Parts = {},
): ComponentDef {
  const middle = width / 2;
  const caption = dimmed ? brightFigure : figure;
  // Side by side they stay 12 apart.
  const card = Math.min(140, width - 12);
  const room = Math.round(card * 0.81);
  return {
    name,
    width,
    height: 184,
    children: [
      image('cell_reward', { x: middle - card / 2, y: 140 - card, width: card, height: card }),
      // Some pictures keep their own size: they grow from the middle.
      picture(icon, { x: middle, y: 137 - card / 2, width: room, height: room }, { pivot: [0.5, 0.5], anchor: true }),
      caption('×1', { x: 2, y: 142, width: width - 4, height: 42 }, { name: words, align: 'center', fit: 'shrink' }),
      ...children,
    ],
    ...parts,
  };
}

/** Icon and number side by side, for costs and small rewards in rows. */
export function countCell(
  name: string,
  { icon, number, width = 120 }: { icon: string; number: string; width?: number },
): ComponentDef {
  return {
    name,
    width,
    height: 52,
    children: [
      picture(icon, { x: 0, y: 2, width: 48, height: 48 }),
      line(
        '1',
        { x: 54, y: 2, width: width - 54, height: 48 },
        { name: number, face: 'number', size: 27, fit: 'shrink' },
      ),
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
    image(name, box, { follow: stretch, pages: on(looks.controller, ...show) }),
  );
}

/** A quality's look by the page of its controller: page 0 is the plainest. */
export const qualityGround = (controller: string, box: Box, count = 5): ChildDef[] =>
  Array.from({ length: count }, (_, i) => image(`quality_card_${i + 1}`, box, { pages: on(controller, i) }));
