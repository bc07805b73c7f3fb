/*
 * Draws the small signs that lie on or beside other things, such as dots, stars, arrows, rings and
 * speech bubbles, as strings of SVG. The helpers take a colour or a size, so a lit and an unlit
 * star or a plain and a golden bubble come from one shape. Many signs paint a wide ink stroke
 * first and a narrower coloured one on top, which leaves an even dark border. The list at the end
 * binds each name to a size, margins for stretching and a draw function; a shape is made for the
 * size in its entry, so the two have to change together.
 */
import type { Picture } from '../../format/picture';
import { light, shade, tone } from '../draw/colour';
import { drawGroups, nextId } from '../draw/parts';
import { curl, n1, type Pt, rad, roundRect } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { guideDoll } from '../people/guide';
import { drawHead } from '../people/heads';
import { fade, inked, inside } from './surfaces';

/**
 * The centre is half a unit past the radius, so the picture must measure twice the radius plus 1:
 * 15.5 fits 32 and 18.5 fits 38. The ink and white rims are 2.5 wide each.
 */
export const redDot = (radius: number, glint: boolean) => {
  const c = radius + 0.5;
  return (
    dot(c, c, radius, tone.ink) +
    dot(c, c, radius - 2.5, '#fff') +
    dot(c, c, radius - 5, tone.red) +
    (glint ? oval(c - 3.4, c - 4, 3, 2.2, '#fff', 0.75) : '')
  );
};

/**
 * Ten corners, 36 degrees apart from the top on, lie by turns on the full and the half radius.
 * With 25.5 the first is (0, -25.5) and the second about (7.5, -10.3).
 */
function starOutline(radius: number): Pt[] {
  return Array.from({ length: 10 }, (_, i) => {
    const r = i % 2 ? radius / 2 : radius;
    return [Math.cos(rad(-90 + i * 36)) * r, Math.sin(rad(-90 + i * 36)) * r];
  });
}

const star = (colour: string, lit: boolean) =>
  at(
    drawGroups([
      [
        {
          outline: starOutline(25.5),
          corner: 6,
          colour,
          shadow: lit ? [-2, -5] : undefined,
          light: lit ? [3, 4] : undefined,
        },
      ],
    ]),
    30,
    31,
  );

/** A white sign with an ink line, for round buttons. */
const sign = (d: string, x: number, y: number) => at(lineOf(d, tone.ink, 13) + lineOf(d, '#fff', 7), x, y);

/** A fat arrow that shows the way from one thing to the next. */
const arrow = () => {
  const d = 'M6 25H34V10L62 36L34 62V47H6Z';
  return (
    inked(d, tone.amber) +
    inside(d, plain('M0 0H70V30H0Z', light(tone.amber, 1.2), 0.8)) +
    lineOf('M11 31H39V22', '#fff', 4, 0.7)
  );
};

/** Beams behind something that was won. */
export function rays(size: number, colour: string, core: string): string {
  // A gradient is found by its id within the whole document, so the definitions and the url
  // references below have to use the same stem.
  const id = nextId('beams');
  const middle = size / 2;
  const beam = (i: number) => {
    // Beam and gap are 12 degrees each, and 15 steps of 24 close the circle; another count needs
    // other angles.
    const [a, b] = [rad(i * 24), rad(i * 24 + 12)];
    return `M${middle} ${middle}L${n1(middle + Math.cos(a) * middle)} ${n1(middle + Math.sin(a) * middle)}L${n1(middle + Math.cos(b) * middle)} ${n1(middle + Math.sin(b) * middle)}Z`;
  };
  // Offsets count from the centre to the edge of the painted shape, as is the default for SVG
  // gradients. At size 360 the beams begin to show about 22 from the middle, are strongest near 72
  // and have faded out at the rim, so no cut edge is seen.
  const run = (name: string, ...stops: [offset: number, colour: string, opacity: number][]) =>
    `<radialGradient id="${id}${name}">${stops.map(([offset, tint, opacity]) => `<stop offset="${offset}" stop-color="${tint}" stop-opacity="${opacity}"/>`).join('')}</radialGradient>`;
  const beams = Array.from({ length: 15 }, (_, i) => beam(i)).join('');
  // The beams grow out of a soft light: where they start in the middle itself, the gaps between them look like dark wedges.
  return (
    run('b', [0.12, colour, 0], [0.4, colour, 0.8], [0.75, colour, 0.25], [1, colour, 0]) +
    run('g', [0, core, 1], [0.22, core, 0.85], [0.42, colour, 0.5], [0.8, colour, 0]) +
    plain(beams, `url(#${id}b)`) +
    dot(middle, middle, middle, `url(#${id}g)`)
  );
}

const sparkle = (size: number) => {
  const m = size / 2;
  const d = `M${m} 2Q${m * 1.12} ${m * 0.88} ${size - 2} ${m}Q${m * 1.12} ${m * 1.12} ${m} ${size - 2}Q${m * 0.88} ${m * 1.12} 2 ${m}Q${m * 0.88} ${m * 0.88} ${m} 2Z`;
  return `<path d="${d}" fill="#fff" stroke="#F2A93B" stroke-width="2"/>`;
};

/** A bubble over a head. Its tail is a picture of its own, since the bubble stretches. */
function bubble(width: number, height: number, colour: string): string {
  const d = roundRect(3.4, 3.4, width - 6.8, height - 6.8, 24);
  // The stroke is centred on an outline inset by 3.4, and the fill painted after it hides its
  // inner half, so 3.4 of ink shows and just reaches the edge of the picture.
  return (
    `<path d="${d}" fill="${colour}" stroke="${tone.ink}" stroke-width="6.8" paint-order="stroke"/>` +
    inside(d, plain(`M0 ${height - 10}H${width}V${height}H0Z`, shade(colour, 0.5), 0.5))
  );
}

/** Its upper 5 px cover the bubble's line. */
const bubbleTail = (colour: string) =>
  `<path d="M4 4L17 21L30 4" fill="${colour}" stroke="${tone.ink}" stroke-width="3.4" stroke-linejoin="round"/>` +
  plain('M4.500 0H29.500L27 6H7Z', shade(colour, 0.22));

/** The guide's speech: a large bubble whose tail points to the speaker at the lower left. */
function talk(width: number, height: number): string {
  const body = roundRect(5, 5, width - 10, height - 36, 34);
  const tail = `M44 ${height - 34}Q52 ${height - 14} 26 ${height - 5}Q74 ${height - 8} 92 ${height - 34}Z`;
  // The tail is filled a second time because the ink line of the body would otherwise cross its
  // root. The last shape carries the darker foot of the body down into the tail.
  return (
    inked(tail, '#FFFDF6') +
    inked(body, '#FFFDF6') +
    plain(tail, '#FFFDF6') +
    inside(
      body,
      plain(`M0 ${height - 46}Q${width / 2} ${height - 54} ${width} ${height - 46}V${height}H0Z`, '#FBE9C8'),
    ) +
    plain(`M50 ${height - 36}Q54 ${height - 20} 40 ${height - 12}Q72 ${height - 16} 86 ${height - 36}Z`, '#FBE9C8')
  );
}

/** Fades out the end of a list that goes on. */
const scrollHint = () => {
  const [run, fill] = fade(tone.cream, tone.cream, [0, 1]);
  return run + plain('M0 0H100V40H0Z', fill) + lineOf('M40 18L50 27L60 18', tone.clay, 6);
};

const shadow = () => oval(60, 12, 58, 10, tone.groundShadow, 0.27);

const upArrow = (colour: string) =>
  `<path d="M14 5L24 17H19V28H9V17H4Z" fill="${colour}" stroke="${tone.ink}" stroke-width="6.4" stroke-linejoin="round" paint-order="stroke"/>`;

const tick = 'M-15 1L-4 12L16 -11';

/**
 * SVG leaves out an arc that ends where it starts, so this one stops 0.01 short. It runs clockwise
 * from the top around (56, 56) with radius 48, and the ink stroke of 16 brings it to 56, the edge
 * of the picture.
 */
const circle = 'M56 8a48 48 0 1 1 -.01 0';
const band = (colour: string) => lineOf(circle, colour, 9);
const ring = (colour: string) => lineOf(circle, tone.ink, 16) + band(colour);

/**
 * The two stars share a size, and so do the three rings, so one can replace or cover the other
 * without a shift.
 */
export const marks: Picture[] = [
  { name: 'dot', width: 32, height: 32, draw: () => redDot(15.5, true) },
  { name: 'dot_number', width: 38, height: 38, draw: () => redDot(18.5, false) },
  { name: 'star', width: 60, height: 60, draw: () => star('#FFC63B', true) },
  { name: 'star_dark', width: 60, height: 60, draw: () => star('#D8C2A4', false) },
  {
    name: 'check',
    width: 52,
    height: 44,
    draw: () => at(lineOf(tick, tone.ink, 17) + lineOf(tick, '#8FD04C', 9.5), 25, 21),
  },
  { name: 'cross', width: 40, height: 40, draw: () => sign('M-11 -11L11 11M11 -11L-11 11', 20, 20) },
  { name: 'chevron_left', width: 36, height: 46, draw: () => sign('M6 -14L-8 0L6 14', 19, 23) },
  { name: 'chevron_right', width: 36, height: 46, draw: () => sign('M-6 -14L8 0L-6 14', 17, 23) },
  {
    name: 'plus',
    width: 32,
    height: 32,
    // The lighter disc sits 1.6 higher than the darker one of the same size, so a dark rim remains
    // at the bottom.
    draw: () =>
      dot(16, 16, 16, tone.ink) +
      dot(16, 16, 12.8, shade(tone.leaf, 1)) +
      dot(16, 14.4, 12.8, light(tone.leaf, 0.5)) +
      lineOf('M16 8V21M9.500 14.500H22.500', '#fff', 4.2),
  },
  { name: 'arrow', width: 68, height: 72, draw: arrow },
  { name: 'arrow_up', width: 28, height: 32, draw: () => upArrow('#8FD04C') },
  {
    name: 'page_dot',
    width: 20,
    height: 20,
    draw: () => dot(10, 10, 8, tone.clay) + dot(10, 10, 5, tone.cream2),
  },
  {
    name: 'page_dot_on',
    width: 20,
    height: 20,
    draw: () => dot(10, 10, 10, tone.ink) + dot(10, 10, 7, tone.amber),
  },
  { name: 'scroll_hint', width: 100, height: 40, nine: [10, 0, 10, 0], draw: scrollHint },
  // Behind some rewards it fills the screen.
  { name: 'rays', width: 360, height: 360, density: 1, soft: true, draw: () => rays(360, '#FFD25E', '#FFE9A8') },
  { name: 'sparkle', width: 40, height: 40, draw: () => sparkle(40) },
  { name: 'bubble', width: 80, height: 64, nine: [30, 30, 30, 30], draw: () => bubble(80, 64, '#FFFFFF') },
  { name: 'bubble_tail', width: 34, height: 24, draw: () => bubbleTail('#FFFFFF') },
  { name: 'bubble_reward', width: 80, height: 64, nine: [30, 30, 30, 30], draw: () => bubble(80, 64, '#FFF0B8') },
  { name: 'bubble_reward_tail', width: 34, height: 24, draw: () => bubbleTail('#FFF0B8') },
  { name: 'talk', width: 300, height: 150, nine: [110, 44, 44, 74], draw: () => talk(300, 150) },
  { name: 'guide_head', width: 104, height: 104, draw: () => drawHead(guideDoll(), 104) },
  {
    name: 'tip_pill',
    width: 80,
    height: 64,
    nine: [32, 31, 32, 31],
    // The margins of 31 leave 2 rows to stretch and those of 32 leave 16 columns, so the round
    // ends keep their shape.
    draw: () => plain(roundRect(0, 0, 80, 64, 32), tone.ink, 0.88),
  },
  { name: 'ground_shadow', width: 120, height: 24, draw: shadow },
  { name: 'ring', width: 112, height: 112, draw: () => ring(tone.gold) },
  // The time of an offer, and below it what has run out.
  { name: 'ring_left', width: 112, height: 112, draw: () => band(tone.gold) },
  { name: 'ring_spent', width: 112, height: 112, draw: () => ring(tone.trough) },
  {
    name: 'ring_tap',
    width: 76,
    height: 76,
    draw: () => lineOf('M38 6a32 32 0 1 1 -.01 0', '#fff', 9, 0.75) + lineOf('M38 6a32 32 0 1 1 -.01 0', tone.gold, 4),
  },
  {
    name: 'rule_pebble',
    width: 48,
    height: 48,
    draw: () => inked(roundRect(4, 4, 40, 40, 16), tone.teal, 3.4) + plain(roundRect(6, 6, 36, 17, 12), '#fff', 0.2),
  },
  { name: 'curl', width: 60, height: 60, draw: () => lineOf(curl(30, 30, 24, 1.8, 60), tone.coral, 7) },
];
