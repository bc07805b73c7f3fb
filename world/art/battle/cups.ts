import type { Picture } from '../../format/picture';
import { shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { curl, points } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { circle, draw, icon, lit, star } from '../icons/draw';
import { inked } from '../interface/surfaces';

const bowl = points('-19 -24, 19 -24, 17 -4, 7 8, 5 16, 13 21, 13 27, -13 27, -13 21, -5 16, -7 8, -17 -4');
const handle = (side: 1 | -1, colour: string): Part => ({
  outline: circle(side * 18, -12, 9.5),
  colour: shade(colour, 0.8),
  over: dot(side * 19.5, -12, 4, tone.ink),
});

/** What is fought for. Its curl shines while it can be won, or was. */
const cup = (colour: string, mark: string) => () =>
  draw([
    handle(-1, colour),
    handle(1, colour),
    { outline: bowl, corner: 4, colour, ...lit, over: lineOf(curl(0, -10, 8.5, 1.5, 60), mark, 3.6) },
  ]);

const cups = {
  cup_won: cup('#FFC13B', '#B64400'),
  cup_now: cup('#FFF0C4', '#F0664F'),
  cup_ahead: cup('#8C6C74', '#6B4552'),
};

/** Hangs behind a league's cup. */
function pennant(width: number, height: number, colour: string): string {
  const cloth = `M6 8H${width - 6}V${height - 44}L${width / 2} ${height - 8}L6 ${height - 44}Z`;
  return (
    inked(cloth, colour) +
    lineOf(`M16 12V${height - 52}L${width / 2} ${height - 22}L${width - 16} ${height - 52}V12`, '#fff', 4, 0.35) +
    plain(`M8 10H${width - 8}V30Q${width / 2} 40 8 30Z`, '#fff', 0.2)
  );
}

/** The blow that opens a fight. */
const clash = (size: number) =>
  at(
    draw([
      { outline: star(0, 0, 12, 30, 0.68), corner: 2, colour: tone.amber },
      { outline: star(0, 0, 12, 21, 0.68), corner: 2, colour: '#FFF7D0', bare: true },
    ]),
    size / 2,
    size / 2,
    size / 64,
  );

/** Behind the cup that is fought for, and what shines around it. */
const disc = `<circle cx="29" cy="29" r="27" fill="${tone.coral}" stroke="#fff" stroke-width="4"/>`;
const shine = '<circle cx="33" cy="33" r="33" fill="#F0664F" fill-opacity="0.4"/>';

const pennants = { won: '#7DB843', now: tone.coral, locked: '#A89A8C' };

export const trophies: Picture[] = [
  ...Object.entries(cups).flatMap(([name, drawing]) => [icon(name, drawing), icon(`${name}_large`, drawing, 128)]),
  ...Object.entries(pennants).map(
    ([state, colour]): Picture => ({
      name: `pennant_${state}`,
      width: 190,
      height: 210,
      draw: () => pennant(190, 210, colour),
    }),
  ),
  { name: 'cup_disc', width: 58, height: 58, draw: () => disc },
  { name: 'cup_shine', width: 66, height: 66, draw: () => shine },
  { name: 'clash', width: 300, height: 300, density: 1, draw: () => clash(300) },
];
