/*
 * Draws a wide card for each side game, once in colour and once greyed for when it is locked. The
 * table of plays pairs a scene with the colour of the card's foot; card cuts the scene to the
 * face, lays a pale veil over its left part and adds the rim. Scenes paint from back to front in
 * the card's own coordinates, 592 by 164, and keep their figures to the right, clear of the words.
 */
import type { Picture } from '../../format/picture';
import { type Growth, lockedPlayPicture, playPicture } from '../../names';
import { allSpecies } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { shade } from '../draw/colour';
import { drawDoll, type Pose } from '../draw/doll';
import { nextId } from '../draw/parts';
import { layer, n1, roundRect } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { greyed } from '../icons/draw';
import { coin } from '../icons/money';
import { die, fishOnHook, goldEgg, hammerOnEgg, silverEgg } from '../icons/play';
import { waterLife } from '../icons/water';
import { inked, inside } from '../interface/surfaces';
import { explorerFigure } from '../people/explorers';
import { shadeOn } from '../scenery/land';
import { cactus, cycad, flower, reed, tuft } from '../scenery/plants';
import { mesa } from '../scenery/rocks';

/** The cards of the side games. Names and figures stand at the left, what happens there at the right. */
const [width, height] = [592, 164];
/**
 * Height of the foot that stays visible below the face.
 */
const lip = 9;
/**
 * Ground line for figures: 164 - 9 - 8 = 147, which is 4 above the lower edge of the face at 151.
 */
const floor = height - lip - 8;

/** One band of ground behind the other, down to the card's foot. */
const bands = (colours: readonly string[], top: number, by: number) =>
  colours
    .map((colour, i) => plain(layer(-10, width + 10, top + i * by, 5, 74 - i * 8, 1 + i * 1.6, height), colour))
    .join('');

function water(): string {
  const light = plain('M330 0L470 164H390L290 0Z M470 0L592 130V60L520 0Z', '#fff', 0.18);
  // Each is x, y and radius. A circle takes two half arcs, since an arc whose end is also its
  // start draws nothing.
  const bubbles = [
    [306, 88, 6],
    [318, 62, 4],
    [560, 44, 7],
    [548, 70, 4],
  ].map(([x, y, radius]) =>
    lineOf(
      `M${x} ${y}m-${radius} 0a${radius} ${radius} 0 1 0 ${radius * 2} 0a${radius} ${radius} 0 1 0 -${radius * 2} 0`,
      '#fff',
      2.4,
      0.7,
    ),
  );
  // The shafts of light come after the water and before plants and animals, so they brighten only
  // the water.
  return (
    bands(['#8FD8EA', '#6FC6E4', '#57B2DA', '#4799C6'], -8, 44) +
    light +
    at(reed('#3F9C8E'), 290, height + 2, 0.7) +
    at(reed('#4DAE95'), 572, height + 6, 0.8) +
    bubbles.join('') +
    at(fishOnHook(), 430, 74, 1.9) +
    at(waterLife.fish_2(), 530, 118, 1) +
    at(waterLife.turtle(), 338, 122, 0.95)
  );
}

/**
 * Each explorer follows directly after the shadow at the same x: 356, 440 and 524.
 */
const desert = () =>
  plain('M0 0H592V164H0Z', '#CFE6D8') +
  at(mesa(230, 84, '#EBAF86', 3), 500, 84) +
  at(mesa(170, 62, '#F0BE94', 5), 330, 84) +
  bands(['#F5DAA4', '#F2CC84', '#E9BC74'], 78, 26) +
  at(cactus('#6DB063'), 566, 116, 0.5) +
  [4, 1, 5]
    .map(
      (kind, i) => at(shadeOn(70), 356 + i * 84, floor - 4) + at(explorerFigure(kind), 356 + i * 84, floor - 6, 0.88),
    )
    .join('');

/**
 * The first row is the gold egg, the second the silver one. The hammer comes last, so it lies over
 * both.
 */
const nest = () =>
  plain('M0 0H592V164H0Z', '#FFE2A0') +
  oval(440, 70, 190, 120, '#FFF6D2', 0.9) +
  bands(['#F9CB6B', '#F2B54C', '#DE9A36'], 92, 24) +
  [
    [348, 106, 1.25, -8],
    [536, 108, 1.2, 9],
  ]
    .map(
      ([x, y, scale, degrees], i) => at(shadeOn(64), x, y + 34) + at((i ? silverEgg : goldEgg)(), x, y, scale, degrees),
    )
    .join('') +
  at(shadeOn(110), 440, 142) +
  at(hammerOnEgg(), 440, 82, 1.95);

/** Ready to jump at each other. */
const fierce: Pose = { bones: { body: { rotation: 6 }, neck: { rotation: 8 }, tail: { rotation: 12 } } };

function fighter(species: number, growth: Growth, x: number, flip: boolean): string {
  // The exclamation mark only silences the compiler: the id must exist in allSpecies, or vornDoll
  // receives undefined.
  const doll = vornDoll(allSpecies.find(({ id }) => id === species)!, growth);
  const scale = 0.62;
  // The group is written out because at takes a single scale, and a mirrored fighter needs a
  // negative one for x alone. The line is divided by the scale beforehand: 3.4 / 0.62 is about
  // 5.5, which shrinks back to 3.4 on the card.
  return (
    at(shadeOn(120), x, floor - 4) +
    `<g transform="translate(${x} ${n1(floor - 6)}) scale(${flip ? -scale : scale} ${scale})">${drawDoll({ ...doll, line: 3.4 / scale }, fierce)}</g>`
  );
}

const arena = () =>
  plain('M0 0H592V164H0Z', '#FBC795') +
  oval(442, 58, 120, 90, '#FFF0C6', 0.7) +
  at(mesa(210, 70, '#E89C74', 5), 560, 92) +
  at(mesa(180, 52, '#EBA679', 3), 300, 92) +
  bands(['#E9C37F', '#F3D394', '#E2B873'], 84, 26) +
  fighter(1, 2, 352, false) +
  fighter(3, 2, 526, true);

function tiles(): string {
  // The sign is placed in card coordinates, not relative to the stone: the coin at x 415 is
  // centred on the stone that starts at 384 and is 62 wide.
  const stone = (x: number, y: number, colour: string, sign = '') => {
    const d = roundRect(x, y, 62, 38, 13);
    // The darker slab is 46 high and the face over it 38, so 8 remain visible as the stone's
    // thickness.
    return (
      inked(roundRect(x, y, 62, 46, 13), shade(colour, 1.4), 3.2) +
      plain(d, colour) +
      lineOf(roundRect(x + 3, y + 3, 56, 32, 10), '#fff', 3, 0.5) +
      sign
    );
  };
  return (
    plain('M0 0H592V164H0Z', '#D8EFA8') +
    bands(['#B4D668', '#A3C957', '#8DB94A'], 22, 54) +
    at(tuft('#79AE45', 1.3), 292, 70) +
    at(flower('#FFFFFF', 1.2), 302, 134) +
    at(cycad('#62A85C'), 574, 60, 0.46) +
    stone(316, 92, '#FFD98A') +
    stone(384, 98, '#BFE6F0', at(coin(), 415, 110, 0.6)) +
    stone(452, 94, '#FFB9A0') +
    stone(520, 84, '#DCCBF2') +
    stone(500, 30, '#FFE9C0') +
    at(shadeOn(80), 404, 84) +
    at(die(), 402, 48, 1.3, -10)
  );
}

/**
 * The key is handed to playPicture and lockedPlayPicture, so one entry here yields both pictures
 * of a game.
 */
const plays: Record<string, [scene: () => string, foot: string]> = {
  fish: [water, '#3783BA'],
  explore: [desert, '#C9854B'],
  knockEgg: [nest, '#C77B1E'],
  battle: [arena, '#B9694A'],
  hopscotch: [tiles, '#5E9238'],
};

/** Behind the words, and gone before the picture begins. */
function veil(): string {
  const id = nextId('veil');
  // Shares of the 350 wide path: an even 0.55 up to about 158, then fading to nothing at 350.
  const stops = [
    [0.45, 0.55],
    [1, 0],
  ].map(([offset, opacity]) => `<stop offset="${offset}" stop-color="#FFF8DD" stop-opacity="${opacity}"/>`);
  return `<linearGradient id="${id}">${stops.join('')}</linearGradient><path d="M0 0H350V164H0Z" fill="url(#${id})"/>`;
}

function card(scene: () => string, foot: string): string {
  // Shorter than the slab beneath by the lip, which is what lets the foot show.
  const face = roundRect(4, 4, width - 8, height - 8 - lip, 26);
  // The white line is 5 wide and set in by 6.5, so its outer edge falls on 4, exactly the edge of
  // the face.
  return (
    inked(roundRect(4, 4, width - 8, height - 8, 26), foot) +
    inside(face, scene() + veil()) +
    lineOf(roundRect(6.5, 6.5, width - 13, height - 13 - lip, 24), '#fff', 5, 0.75)
  );
}

/**
 * The card is built anew at each draw, so its veil asks for a new id each time as well.
 */
export const playCards: Picture[] = Object.entries(plays).flatMap(([func, [scene, foot]]): Picture[] => [
  { name: playPicture(func), width, height, draw: () => card(scene, foot) },
  { name: lockedPlayPicture(func), width, height, draw: () => greyed(card(scene, foot)) },
]);
