import { light, shade } from '../draw/colour';
import { curl, layer, leaf, n1, smooth } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { stage } from '../interface/stages';
import { shovel } from './dwellers';

const strata = ['#D39A67', '#C4875B', '#B57651', '#A5664A'];

/** Blades that hang over the edge of a pit. */
const turf = (width: number) =>
  plain(layer(-10, width + 10, 15, 3, 40, 1, -10), '#7FB449') +
  Array.from({ length: Math.ceil(width / 13) }, (_, i) => {
    const blade = leaf(i * 13 + 4, 8, 76 + ((i * 11) % 28), 16 + ((i * 7) % 11), 11, 0, 0.4);
    return plain(smooth(blade), i % 3 ? '#7FB449' : '#6FA23F');
  }).join('') +
  plain(layer(-10, width + 10, 7, 3, 34, 2, -10), '#A9D460');

/** Who hasn't been found yet. */
const bone = (colour: string) =>
  lineOf('M-17 0H17', colour, 8) + [-17, 17].flatMap((x) => [-5, 5].map((y) => dot(x, y, 6, colour))).join('');

/** A cut through the earth, with the pit in which the finds of a dig lay. */
function drawOpened(width: number, height: number): string {
  const middle = width / 2;
  const layers = strata.map((colour, i) =>
    plain(layer(-10, width + 10, [0, 84, 168, 246][i], 9 - i, 74 + i * 12, i * 1.9, height), colour),
  );
  const pit = (inset: number, colour: string) =>
    plain(
      `M${n1(inset + 44)} -10C${n1(inset + 74)} ${n1(height * 0.5)} ${n1(inset + 60)} ${n1(height - 26 - inset * 0.7)} ${middle} ${n1(height - 22 - inset * 0.7)}S${n1(width - inset - 74)} ${n1(height * 0.5)} ${n1(width - inset - 44)} -10Z`,
      colour,
    );
  return (
    layers.slice(0, 2).join('') +
    // The lower layers hold it.
    at(shovel(), 536, 80, 0.8) +
    layers.slice(2).join('') +
    lineOf(curl(38, 214, 18, 1.9, 40), light(strata[2], 1.6), 6) +
    at(bone(light(strata[3], 1.5)), 556, 282, 0.9, -24) +
    oval(66, 288, 9, 6, shade(strata[3], 0.7)) +
    oval(40, 118, 8, 6, light(strata[1], 1.2)) +
    pit(0, shade('#E2B27C', 0.5)) +
    pit(16, '#EBC592') +
    pit(44, '#F2D3A2') +
    turf(width)
  );
}

export const openedPicture = stage('stage_opened', 326, drawOpened, strata[0]);
