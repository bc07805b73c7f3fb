import { tone } from '../draw/colour';
import { blob, curl, type Pt, points, rad, rect } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import { circle, draw, lit, star } from './draw';

const gold = '#FFB72F';

export const coin = () =>
  draw([
    {
      outline: circle(0, 0, 27),
      colour: gold,
      ...lit,
      over: `<circle r="19.500" fill="#FFD564" stroke="#E58E1E" stroke-width="2.400"/>${lineOf(curl(0, 0.6, 12.4, 1.75, 50), '#C9701C', 4.4)}${lineOf('M-20 -11A23 23 0 0 1 -8 -21', '#fff', 4, 0.9)}`,
    },
  ]);

export const gem = () =>
  draw([
    {
      outline: points('-17 -23, 17 -23, 29 -6, 0 27, -29 -6'),
      corner: 5,
      colour: '#45C4E6',
      inside:
        plain('M-17 -23L-10 -6L0 27L-32 -6zM17 -23L10 -6H-10L-17 -23z', '#8FE6F5') +
        plain('M-17 -25L-10 -6H-32z', '#D6FBFF') +
        plain('M17 -25L10 -6L0 27L32 -6z', '#2A9FD0') +
        plain('M17 -25L10 -6H32z', '#62D2EC'),
    },
  ]);

const heartOutline: Pt[] = points('0 27, -23 6, -28 -9, -20 -22, -8 -22, 0 -12, 8 -22, 20 -22, 28 -9, 23 6');

/** A vorn's footprint. */
export const paw = (colour: string) =>
  `<g fill="${colour}"><ellipse cy="6" rx="8.400" ry="7"/><ellipse cx="-10" cy="-5" rx="3.800" ry="5" transform="rotate(-24 -10 -5)"/><ellipse cy="-8" rx="3.800" ry="5.200"/><ellipse cx="10" cy="-5" rx="3.800" ry="5" transform="rotate(24 10 -5)"/></g>`;

/** Popularity: how dear the park is to its visitors. */
export const heart = () =>
  draw([{ outline: heartOutline, colour: '#F25C5C', shadow: [-3, -5], light: [3, 3], over: paw('#FFE9CC') }]);

/** Hit points: the same heart with a pulse. */
export const life = () =>
  draw([
    {
      outline: heartOutline,
      colour: '#F25C5C',
      shadow: [-3, -5],
      light: [3, 3],
      over: lineOf('M-17 -2H-7L-2 -10L4 8L8 -2H17', '#FFF4DC', 5),
    },
  ]);

export const bolt = () =>
  draw([
    {
      outline: points('6 -28, -19 5, -4 5, -9 28, 19 -7, 3 -7, 14 -28'),
      corner: 4,
      colour: '#9BD344',
      ...lit,
    },
  ]);

/** The park's level: a rosette whose middle is left free for the figure. */
export const rosette = () => {
  const edge = Array.from({ length: 48 }, (_, i): Pt => {
    const angle = rad(i * 7.5);
    const r = 26.4 + 2.4 * Math.cos(angle * 10);
    return [Math.cos(angle) * r, Math.sin(angle) * r];
  });
  return draw([
    {
      outline: edge,
      colour: tone.coral,
      ...lit,
      over: `<circle r="18.500" fill="${tone.cream}" stroke="#C5443C" stroke-width="2.200"/>`,
    },
  ]);
};

export const goldStar = () =>
  draw([{ outline: star(0, 2, 5, 28), corner: 6, colour: '#FFC63B', shadow: [-2, -5], light: [3, 4] }]);

/** Where a rewarded video pays. */
export const film = () =>
  draw([
    {
      outline: rect(-27, -19, 54, 38),
      corner: 8,
      colour: tone.cream,
      ...lit,
      over: `<path d="M-7 -10L12 0L-7 10z" fill="${tone.coral}" stroke="${tone.coral}" stroke-width="4" stroke-linejoin="round"/>`,
    },
  ]);

/** Where sharing pays: a paper plane. */
export const share = () =>
  draw([
    {
      outline: points('-28 -2, 28 -25, 12 26, -2 11'),
      corner: 4,
      colour: '#FFF9EC',
      inside: plain('M28 -25L-8 6L-4 30L8 16Z', '#9FD4E8') + plain('M28 -25L-2 11L-3 30L-14 6Z', '#5FA9CC'),
      shadow: [-2, -3],
    },
  ]);

export const moneyBag = () =>
  draw([
    {
      outline: blob(0, 8, 24, 19, [[-90, 0.28, 34]]),
      colour: '#D9884A',
      ...lit,
      over: `<circle cy="9" r="11" fill="#FFD564" stroke="#9C5527" stroke-width="2.400"/>${lineOf(curl(0, 9.4, 6.4, 1.5, 50), '#C9701C', 3.2)}`,
    },
    {
      outline: points('-10 -12, -17 -25, -6 -22, 0 -28, 6 -22, 17 -25, 10 -12'),
      corner: 4,
      colour: '#EDA562',
      ...lit,
    },
    { outline: rect(-13, -14, 26, 7), corner: 3.5, colour: '#F0664F' },
  ]);
