import type { BoneDef } from '../../format/rig';
import { type Growth, type Outfit, wardrobeOf } from '../../names';
import { type Doll, type DollSlot, fixedSlot, shadowSlot } from '../draw/doll';
import { identity, type Matrix, type Part, within } from '../draw/parts';
import { type Anatomy, anatomyOf } from './anatomy';
import { backParts, bodyPart, coverParts, neckParts, tailParts } from './body';
import { type Clothes, chinWear, clothesOf, glint, glintsOf } from './clothes';
import { type Eyes, eyeParts, mouthPart } from './face';
import { crestParts, gemPart, headPart } from './head';
import { armsOf, type Limb, legsOf } from './limbs';
import type { Species } from './species';

/** Width of the ink line round all that lives. */
const inkLine = 3.4;

const scaled = (parts: readonly Part[], k: number): Part[] => {
  const scale: Matrix = [k, 0, 0, k, 0, 0];
  return parts.map((part) => ({ ...part, matrix: within(scale, part.matrix ?? identity) }));
};

function bonesOf(anatomy: Anatomy, limbs: readonly Limb[], arms: readonly Limb[]): BoneDef[] {
  const { size, bodyY, neckAt, tailAt, headAt } = anatomy;
  const bone = (name: string, parent: string | undefined, [x, y]: readonly [number, number]): BoneDef => ({
    name,
    parent,
    x: x * size,
    y: y * size,
  });
  return [
    bone('ground', undefined, [0, 0]),
    bone('root', undefined, [0, 0]),
    bone('body', 'root', [0, bodyY]),
    bone('tail', 'body', tailAt),
    bone('neck', 'body', neckAt),
    bone('head', 'neck', headAt),
    ...limbs.map((limb) => bone(limb.bone, 'root', limb.at)),
    ...arms.map((arm) => bone(arm.bone, 'body', arm.at)),
  ];
}

const eyeSkins: readonly Eyes[] = ['open', 'closed', 'happy', 'angry', 'shut', 'dizzy'];

/** The face's slots: "eyes" and "mouth" change their skins. */
function faceSlots(anatomy: Anatomy, k: number): DollSlot[] {
  const eyes = eyeSkins.map((skin) => [skin, scaled(eyeParts(anatomy, skin), k)]);
  const mouths = { closed: scaled([mouthPart(anatomy, false)], k), open: scaled([mouthPart(anatomy, true)], k) };
  return [
    { name: 'mouth', bone: 'head', group: 'near', skin: 'closed', skins: mouths },
    { name: 'eyes', bone: 'head', group: 'near', skin: 'open', skins: Object.fromEntries(eyes) },
  ];
}

/** Each outfit is a skin of these slots, and none shows at first. Their bones let it fly, and fall onto its owner. */
interface Wardrobe {
  bones: BoneDef[];
  behind: DollSlot[];
  neck: DollSlot[];
  front: DollSlot[];
}

function wardrobeFor(anatomy: Anatomy): Wardrobe {
  const { species, growth, size, headScale, neckAt } = anatomy;
  const outfits = wardrobeOf(species.id, growth).map((name) => ({ name, clothes: clothesOf(anatomy, name) }));
  const slots = (name: string, k: number, partsOf: (clothes: Clothes) => readonly Part[] | undefined): DollSlot[] => {
    const skins = outfits.flatMap((outfit) => {
      const parts = partsOf(outfit.clothes);
      return parts ? [[outfit.name, scaled(parts, k)]] : [];
    });
    return skins.length ? [{ name, bone: name, group: null, skin: null, skins: Object.fromEntries(skins) }] : [];
  };
  const behind = slots('cape', size, ({ cape }) => cape);
  const neck = slots('worn', size, (clothes) => clothes.neck);
  const hat = slots('hat', size * headScale, ({ head }) => head);
  const [[x, y]] = glintsOf(anatomy);
  const glints = slots('glint', size, ({ cape, head }) => cape && head && glint());
  const bones = [
    ...behind.map(({ bone }) => ({ name: bone, parent: 'body', x: neckAt[0] * size, y: neckAt[1] * size })),
    ...neck.map(({ bone }) => ({ name: bone, parent: 'neck', x: 0, y: 0 })),
    ...hat.map(({ bone }) => ({ name: bone, parent: 'head', x: 0, y: 0 })),
    ...glints.map(({ bone }) => ({ name: bone, parent: 'hat', x: x * size * headScale, y: y * size * headScale })),
  ];
  return { bones, behind, neck, front: [...hat, ...glints] };
}

/** The figure in one of its outfits. */
export const dressed = (doll: Doll, outfit: Outfit | null): Doll => ({
  ...doll,
  slots: doll.slots.map((slot) => (outfit && slot.skins[outfit] ? { ...slot, skin: outfit } : slot)),
});

/** The head with its crest, and what it wears on it and right below. */
export function vornBust(species: Species, growth: Growth, outfit: Outfit | null): Doll {
  const { size, headScale } = anatomyOf(species, growth);
  const doll = dressed(vornDoll(species, growth), outfit);
  const worn = fixedSlot('worn', 'head', null, outfit ? scaled(chinWear(outfit, species), size * headScale) : []);
  return { ...doll, slots: [worn, ...doll.slots.filter(({ name, bone }) => bone === 'head' || name === 'hat')] };
}

/** In stage units. */
export const shadowWidth = ({ size, length }: Anatomy) => (length * 1.12 + 8) * size;

/** One creature, ready to be posed or rigged. */
export function vornDoll(species: Species, growth: Growth): Doll {
  const anatomy = anatomyOf(species, growth);
  const { size } = anatomy;
  const headSize = size * anatomy.headScale;
  const legs = legsOf(anatomy);
  const arms = armsOf(anatomy);
  const slot = (name: string, bone: string, parts: readonly Part[], k = size, group: string | null = 'near') =>
    fixedSlot(name, bone, group, scaled(parts, k));
  const limbSlots = (limbs: readonly Limb[], far: boolean) =>
    limbs
      .filter((limb) => limb.far === far)
      .map((limb) => slot(limb.bone, limb.bone, limb.parts, size, far ? null : 'near'));
  const wardrobe = wardrobeFor(anatomy);
  const slots = [
    shadowSlot(shadowWidth(anatomy)),
    ...wardrobe.behind,
    ...limbSlots(arms, true),
    ...limbSlots(legs, true),
    slot('crest', 'head', crestParts(anatomy, false), headSize),
    slot('tail', 'tail', tailParts(anatomy)),
    slot('body', 'body', [...backParts(anatomy), bodyPart(anatomy)]),
    slot('neck', 'neck', neckParts(anatomy)),
    ...limbSlots(legs, false),
    slot('cover', 'body', coverParts(anatomy)),
    ...limbSlots(arms, false),
    ...wardrobe.neck,
    slot('head', 'head', [headPart(anatomy), ...gemPart(anatomy), ...crestParts(anatomy, true)], headSize),
    ...faceSlots(anatomy, headSize),
    ...wardrobe.front,
  ];
  const filled = slots.filter((one) => (one.skins.on ?? [null]).length > 0);
  return { bones: [...bonesOf(anatomy, legs, arms), ...wardrobe.bones], slots: filled, line: inkLine };
}
