import type { Picture } from '../../format/picture';
import { speciesOf } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { light, shade } from '../draw/colour';
import { type Box, boxOf, type Doll, outlinePoints, type Pose } from '../draw/doll';
import { drawGroups, type Part } from '../draw/parts';
import { blob } from '../draw/shapes';
import { at } from '../draw/svg';
import { guideDoll } from './guide';
import { drawHeadAt, type Head, headAt } from './heads';
import { angler, type Look, shopkeeper } from './looks';
import { personDoll } from './person';

/** They look over the edge of popups: a head behind it, and what holds on to it before. */
export const companySize = { width: 124, height: 136 };
/** The edge lies so far below the top of the head's picture. */
export const companyEdge = 106;
/** The same for the hands. */
export const handsSize = { width: 116, height: 48 };
export const handsEdge = 24;

interface Companion {
  doll: Doll;
  awake?: Pose;
  /** With closed eyes. */
  asleep: Pose;
  /** Where the head's middle is, seen from the picture's top, and how large it is. */
  y: number;
  radius: number;
  hand: { colour: string; toes?: string; sleeve?: string };
}

const person = (look: Look, y: number): Companion => ({
  doll: personDoll(look),
  asleep: { skins: { face: 'blink' } },
  y,
  radius: 56,
  hand: { colour: look.skin, sleeve: look.top },
});

function vorn(species: number, growth: 1 | 2, awake?: Pose): Companion {
  const looks = speciesOf(species);
  const { base: colour, belly: toes } = looks.hide;
  const doll = vornDoll(looks, growth);
  return { doll, awake, asleep: { skins: { eyes: 'closed' } }, y: 62, radius: 54, hand: { colour, toes } };
}

/** Made when they are drawn. */
const companions = {
  shopkeeper: () => person(shopkeeper, 62),
  angler: () => person(angler, 46),
  guide: (): Companion => ({
    doll: guideDoll(),
    asleep: { skins: { eyes: 'closed' } },
    y: 56,
    radius: 57,
    hand: { colour: '#FFD3AC', sleeve: '#FFF0CF' },
  }),
  sleeper: () => vorn(5, 2),
  fighter: () => vorn(10, 2, { skins: { eyes: 'angry' } }),
  cub: () => vorn(2, 1),
};

export type Company = keyof typeof companions;
export const companies = Object.keys(companions) as Company[];

/** Never opens the eyes. */
export const sleeps = (who: Company) => who === 'sleeper';

const headOf = ({ doll, y, radius }: Companion) => headAt(doll, [companySize.width / 2, y], radius, 3.6);

/** What changes when the eyes close. */
function boxOfEyes({ doll, x, y, scale }: Head): Box {
  const slots = doll.slots.filter(({ name }) => name === 'eyes' || name === 'face');
  const eyes = boxOf([{ outline: outlinePoints({ ...doll, slots }), colour: '' }], 3);
  const [left, top] = [Math.floor(x + eyes.x * scale), Math.floor(y + eyes.y * scale)];
  return {
    x: left,
    y: top,
    width: Math.ceil(x + (eyes.x + eyes.width) * scale) - left,
    height: Math.ceil(y + (eyes.y + eyes.height) * scale) - top,
  };
}

/** Where the picture of closed eyes lies in that of the head. */
export const lidsOf = (who: Company): Box => boxOfEyes(headOf(companions[who]()));

/** Two paws, or hands that come out of sleeves. */
function drawHands({ colour, toes, sleeve }: Companion['hand']): string {
  const fingers = toes
    ? [-8, 0, 8].map((x): Part => ({ outline: blob(x, 9, 4, 4.6), colour: light(toes, 0.4), soft: 0.5 }))
    : [-4, 4].map((x): Part => ({ outline: blob(x, 9, 0.9, 4), colour: shade(colour, 1.4), bare: true }));
  const hand: Part[] = [
    ...(sleeve ? [{ outline: blob(0, -8, 13, 9), colour: sleeve, shadow: [-2, -3] } satisfies Part] : []),
    { outline: blob(0, 3, 15, 11, [], 24, 2.4), colour, shadow: [-3, -3], light: [2, 2] },
    ...fingers,
  ];
  const middle = handsSize.width / 2;
  // The left one lies where the panel's corner is round.
  return at(drawGroups([hand], 3.6), middle - 38, handsEdge + 4) + at(drawGroups([hand], 3.6), middle + 36, handsEdge);
}

export const companyPictures = companies.flatMap((who): Picture[] => {
  const make = companions[who];
  const pictures: Picture[] = [
    {
      name: `company_${who}`,
      ...companySize,
      draw: () => {
        const one = make();
        return drawHeadAt(headOf(one), sleeps(who) ? one.asleep : one.awake);
      },
    },
    { name: `company_${who}_hands`, ...handsSize, draw: () => drawHands(make().hand) },
  ];
  if (sleeps(who)) return pictures;
  const { x, y, ...size } = lidsOf(who);
  return [
    ...pictures,
    {
      name: `company_${who}_lids`,
      ...size,
      goesOn: true,
      draw: () => {
        const one = make();
        return at(drawHeadAt(headOf(one), one.asleep), -x, -y);
      },
    },
  ];
});
