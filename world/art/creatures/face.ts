import { light, mix, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, n1 } from '../draw/shapes';
import { lineOf, oval, plain } from '../draw/svg';
import type { Anatomy } from './anatomy';

/** What the eyes can show. */
export type Eyes = 'open' | 'closed' | 'happy' | 'angry' | 'shut' | 'dizzy';

const pupil = '#3A1F2E';
const iris = '#F29B38';
const mouthRed = '#7A2438';

/** One eye in the head's space; the far one is turned away a little. */
interface Eye {
  x: number;
  y: number;
  rx: number;
  ry: number;
  far: boolean;
}

function eyesOf({ factors }: Anatomy): Eye[] {
  const k = factors.eyes;
  return [
    { x: 7, y: -3, rx: 11 * k, ry: 14 * k, far: false },
    { x: 34, y: -4, rx: 8.4 * k, ry: 13 * k, far: true },
  ];
}

const line = (d: string, width: number) => lineOf(d, tone.ink, width);

function openEye({ x, y, rx, ry }: Eye): string {
  const crescent = plain(
    `M${n1(x - rx * 0.8)} ${n1(y + ry * 0.22)}a${n1(rx * 0.82)} ${n1(ry * 0.72)} 0 0 0 ${n1(rx * 1.6)} 0q${n1(-rx * 0.8)} ${n1(ry * 0.32)} ${n1(-rx * 1.6)} 0`,
    iris,
  );
  const glints =
    oval(x - rx * 0.18, y - ry * 0.42, rx * 0.4, ry * 0.32, '#fff') +
    oval(x + rx * 0.4, y + ry * 0.3, rx * 0.17, rx * 0.17, '#fff');
  return oval(x, y, rx, ry, pupil) + crescent + glints;
}

/** A straight lid that falls towards the nose. */
function angryLid({ x, y, rx, ry, far }: Eye, skin: string): string {
  const [left, right] = far ? [0.16, 0.8] : [0.86, 0.16];
  const from = `${n1(x - rx - 2)} ${n1(y - ry * left)}`;
  const to = `${n1(x + rx + 2)} ${n1(y - ry * right)}`;
  const lid = plain(`M${from}L${to}V${n1(y - ry - 4)}H${n1(x - rx - 2)}Z`, skin);
  return lid + line(`M${from}L${to}`, 4.6);
}

function drawEye(eye: Eye, eyes: Eyes, skin: string): string {
  const { x, y, rx, ry, far } = eye;
  switch (eyes) {
    case 'open':
      return openEye(eye);
    case 'angry':
      return openEye(eye) + angryLid(eye, skin);
    case 'closed':
      return line(`M${n1(x - rx * 0.9)} ${n1(y + 2)}q${n1(rx * 0.9)} ${n1(ry * 0.62)} ${n1(rx * 1.8)} 0`, 4);
    case 'happy':
      return line(`M${n1(x - rx * 0.9)} ${n1(y + 4)}q${n1(rx * 0.9)} ${n1(-ry * 1.2)} ${n1(rx * 1.8)} 0`, 4.4);
    case 'shut': {
      const way = far ? -1 : 1;
      const dx = way * rx * 1.7;
      return line(`M${n1(x - way * rx)} ${n1(y - ry * 0.5)}l${n1(dx)} ${n1(ry * 0.5)}l${n1(-dx)} ${n1(ry * 0.5)}`, 4);
    }
    case 'dizzy':
      return oval(x, y, rx + 2, ry + 1, '#fff') + line(curl(x, y, rx, 1.7, 40), 3);
  }
}

/** Both eyes, each on a lighter ring of skin. */
export function eyeParts(anatomy: Anatomy, eyes: Eyes): Part[] {
  const { base } = anatomy.species.hide;
  const ringed = eyes === 'open' || eyes === 'angry';
  return eyesOf(anatomy).map((eye) => ({
    outline: blob(eye.x, eye.y, eye.rx + 1.7, eye.ry + 1.7, [], 20),
    colour: ringed ? mix(base, light(base, 2), 0.55) : 'none',
    bare: true,
    over: drawEye(eye, eyes, base),
  }));
}

/** Mouths are drawn from below the near eye to the muzzle's tip. */
export function mouthPart(anatomy: Anatomy, open: boolean): Part {
  const { beak, teeth = 0 } = anatomy.species.head;
  const [tipX, tipY] = anatomy.muzzle;
  const y = tipY + (beak ? 6 : 7);
  const x = tipX * 0.9;
  const at = (px: number, py: number) => `${n1(x * px)} ${n1(y + py)}`;
  const fang = (px: number, py: number) =>
    `<path d="M${at(px, py)}l4.2 6.6l4.6 -6.2z" fill="#fff" stroke="${tone.ink}" stroke-width="1.6" stroke-linejoin="round"/>`;
  const fangs = Array.from({ length: teeth }, (_, i) => 0.58 + i * 0.14);
  const smile =
    line(`M${at(0.3, -3)}Q${at(0.42, 6)} ${at(0.68, 5)}T${at(0.98, 0)}`, 3.4) +
    fangs.map((px, i) => fang(px, 4.4 - i * 1.2)).join('');
  const gape = `<path d="M${at(0.36, -1)}Q${at(0.74, 4)} ${at(1, -3)}Q${at(0.92, 15)} ${at(0.66, 14)}Q${at(0.42, 12)} ${at(0.36, -1)}Z" fill="${mouthRed}" stroke="${tone.ink}" stroke-width="3" stroke-linejoin="round"/>`;
  const tongue = plain(
    `M${at(0.52, 10)}q${n1(x * 0.14)} -6 ${n1(x * 0.3)} 0q${n1(-x * 0.14)} 6 ${n1(-x * 0.3)} 0`,
    '#FF8C7A',
  );
  return {
    outline: blob(x * 0.66, y + 5, x * 0.38, 12, [], 12),
    colour: 'none',
    bare: true,
    over: open ? gape + tongue + fangs.map((px) => fang(px - 0.04, 1.6)).join('') : smile,
  };
}
