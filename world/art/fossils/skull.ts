import type { Anatomy } from '../creatures/anatomy';
import { crestParts } from '../creatures/head';
import { tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { lerp, n1, type Pt, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { inside } from '../interface/surfaces';
import { asBone, bone, boneColour, knuckle } from './bones';

const hole = '#5B3238';

/** Eyes and nose. */
const sockets = ({ muzzle: [x, y] }: Anatomy, dark = hole) =>
  oval(7, -3, 12.5, 14, dark) +
  (dark === hole ? oval(10, -8, 3.6, 3.6, boneColour) : '') +
  oval(34, -3, 8.5, 12.5, dark) +
  oval(x * 0.9, y * 0.8 - 7, 3.4, 4.6, dark);

/** Room of the eyes in the head's space: both sockets. */
export const eyesRoom = { x: -8, y: -19, width: 54, height: 34 };

/** What wakes in the sockets of a skeleton that is whole: the eyes that all vorns have. */
export function wakingEyes(): string {
  const eye = (x: number, rx: number, ry: number) => {
    const edge = (down: number) =>
      `M${x - rx} ${-3 + down}a${rx} ${ry} 0 1 0 ${rx * 2} 0a${rx} ${ry} 0 1 0 ${-rx * 2} 0Z`;
    return (
      plain(edge(0), tone.ink) +
      inside(edge(0), `<path d="M-99 -99H99V99H-99Z${edge(-6)}" fill="${tone.amber}" fill-rule="evenodd"/>`) +
      dot(x - rx * 0.34, -9, rx * 0.3, '#FFFFFF')
    );
  };
  return at(eye(7, 11.5, 13) + eye(34, 7.6, 11.6), -eyesRoom.x, -eyesRoom.y);
}

/** Frill, horns and crest: those behind the skull, then those on its near side. */
function growths(anatomy: Anatomy): [behind: Part[], before: Part[]] {
  const behind = crestParts(anatomy, false);
  const frill = anatomy.species.frill ? behind.splice(0, 1).map((part) => bone(part.outline)) : [];
  return [[...frill, ...asBone(behind)], asBone(crestParts(anatomy, true))];
}

/** The grinning skull of a standing skeleton, in the head's space. */
export function skullBones(anatomy: Anatomy, dark = hole): Part[] {
  const [x, y] = anatomy.muzzle;
  const jaw = y + 7;
  const tooth = (t: number) => `M${n1(x * t)} ${n1(jaw)}v8.5`;
  const grin = lineOf(
    `M${n1(x * 0.34)} ${n1(jaw)}q${n1(x * 0.3)} 6 ${n1(x * 0.6)} -1${[0.46, 0.6, 0.74, 0.88].map(tooth).join('')}`,
    dark,
    3.4,
  );
  const [behind, before] = growths(anatomy);
  return [
    ...behind,
    { ...bone(anatomy.head), soft: 0.6, over: sockets(anatomy, dark) + grin, shadow: [-4, -7] },
    ...before,
  ];
}

/** Where a skull breaks in two: behind the eyes. */
const breakX = -10;

/** One side of an outline that is broken along an upright, jagged line; both sides fit together. */
export function broken(outline: readonly Pt[], x: number, left: boolean): Pt[] {
  const inside = ([px]: Pt) => px < x === left;
  const next = (i: number) => outline[(i + 1) % outline.length];
  const crossing = (a: Pt, b: Pt) => lerp(a[1], b[1], (x - a[0]) / (b[0] - a[0]));
  const entry = outline.findIndex((a, i) => !inside(a) && inside(next(i)));
  if (entry < 0) return [...outline];
  const entryY = crossing(outline[entry], next(entry));
  return outline.flatMap((a, i): Pt[] => {
    const b = next(i);
    if (inside(a) === inside(b)) return inside(a) ? [a] : [];
    const y = crossing(a, b);
    if (!inside(a)) return [[x, y]];
    const teeth = Array.from({ length: 40 }, (_, k): Pt => [x + (k % 2 ? 3.5 : -3.5), k * 10 - 200]);
    const between = teeth.filter(([, ty]) => (ty - y) * (ty - entryY) < 0);
    return [a, [x, y], ...(entryY > y ? between : between.reverse())];
  });
}

const middle = (part: Part) => {
  const xs = part.outline.map(([x]) => x);
  return (Math.min(...xs) + Math.max(...xs)) / 2;
};

/** The lower jaw with its teeth. */
function jawBones({ muzzle: [x, y] }: Anatomy): Part[] {
  const low = y + 18;
  const tooth = (t: number): Part => ({
    ...bone([
      [x * t - 5, low + 14],
      [x * t, low - 1],
      [x * t + 5, low + 14],
    ]),
    corner: 1.5,
  });
  const jaw = tube(
    [
      [-8, low - 8],
      [x * 0.3, low + 15],
      [x * 0.98, low + 11],
    ],
    [7, 10, 7.5],
  );
  return [...[0.42, 0.6, 0.78, 0.94].map(tooth), { ...bone(jaw), soft: 0.6 }];
}

/** In the ground the lower jaw has come loose. */
const craniumOf = ({ head }: Anatomy) => head.map(([x, y]): Pt => [x, y > 16 ? 16 + (y - 16) * 0.55 : y]);
const neckBones = () => [0, 1, 2, 3].map((i) => knuckle(-16 - i * 6, 40 + i * 15, 11 - i * 0.6));

/** A skull as it lies in the ground: neck and back of the head, face, and lower jaw. */
export function skullPieces(anatomy: Anatomy): [neck: Part[], face: Part[], jaw: Part[]] {
  const [behind, before] = growths(anatomy);
  const half = (left: boolean): Part[] => {
    const own = (parts: readonly Part[]) =>
      parts.flatMap((part) => {
        const frill = anatomy.species.frill && part === behind[0];
        if (frill) return [{ ...part, outline: broken(part.outline, breakX, left), corner: 2 }];
        return middle(part) < breakX === left ? [part] : [];
      });
    const skull = { ...bone(broken(craniumOf(anatomy), breakX, left)), corner: 2, over: left ? '' : sockets(anatomy) };
    return [...own(behind), { ...skull, soft: 0.6, shadow: [-4, -6] }, ...own(before)];
  };
  return [[...neckBones(), ...half(true)], half(false), jawBones(anatomy)];
}

/** The same, mended. */
export function wholeSkull(anatomy: Anatomy): Part[] {
  const [behind, before] = growths(anatomy);
  const skull: Part = { ...bone(craniumOf(anatomy)), over: sockets(anatomy), soft: 0.6, shadow: [-4, -6] };
  return [...neckBones(), ...behind, skull, ...before, ...jawBones(anatomy)];
}
