import type { Picture } from '../../format/picture';
import { rect } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import { draw, icon, lit, paper } from '../icons/draw';

/** The letter looks out of its envelope. */
const openMail = () =>
  draw([
    {
      outline: [
        [-27, -4],
        [0, -26],
        [27, -4],
        [27, 24],
        [-27, 24],
      ],
      corner: 6,
      colour: '#3783BA',
    },
  ]) +
  draw([
    {
      outline: rect(-20, -20, 40, 34),
      corner: 4,
      colour: paper,
      inside: lineOf('M-12 -11H12M-12 -3H6', '#EFC88F', 3.4),
    },
  ]) +
  draw([
    {
      outline: [
        [-27, -3],
        [0, 12],
        [27, -3],
        [27, 24],
        [-27, 24],
      ],
      corner: 6,
      colour: '#68CCEB',
      ...lit,
      inside: plain('M-27 26L0 8L27 26Z', '#C9F0FA', 0.6),
    },
  ]);

export const giftsPictures: Picture[] = [icon('icon_mail_open', openMail)];
