import type { BuildingStage } from '../../names';
import { light, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { points, rect } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import type { Look } from '../people/looks';
import { bow, cone, keeper, plush, shelf } from './goods';
import { awning, build, counter, flag, flowerBox, lamp, lights, pane, plate, porthole, wall } from './parts';

/** Where the names stand on the stores, seen from the middle of the foot. */
export const storePlate = { y: -248, width: 236, height: 60 };

const clerk: Look = {
  skin: '#F2BC8F',
  hair: '#E8B65A',
  style: 'short',
  top: '#FFF0CF',
  bottom: '#46608F',
  apron: '#F0715A',
  hat: 'cap',
  hatColour: '#57B8AC',
};
const confectioner: Look = {
  skin: '#FFD9B5',
  hair: '#C97B3D',
  style: 'twin',
  top: '#FFFFFF',
  bottom: '#46608F',
  apron: '#F58FA0',
  hat: 'bow',
  hatColour: '#57B9E2',
};

const groundShade = (width: number) => oval(0, 2, width / 2, 7, '#5A3A3E', 0.25);

/** The counter in the middle, at which visitors stand, and what lies behind and on it. */
const stall = (behind: string, onCounter: string, stripe: string, top: string) =>
  pane(-92, -146, 184, 84, behind) + counter(-106, -68, 212, top) + onCounter + awning(-118, -196, 236, 58, stripe, 9);

/** A gift box that can be entered: one wall, a ribbon round it, a lid. */
function box(y: number, width: number, height: number, colour: string, ribbon: string): string {
  const half = width / 2;
  const dots = Array.from({ length: Math.ceil((width * height) / 2200) }, (_, i) => {
    const x = -half + 18 + ((i * 61.8) % (width - 30));
    return dot(Math.round(x), Math.round(y - height + 16 + ((i * 37) % (height - 20))), 6, light(colour, 1));
  });
  return build({
    outline: rect(-half, y - height, width, height),
    corner: 8,
    colour,
    inside:
      dots.join('') +
      [-1, 1].map((side) => plain(`M${side * (half - 34) - 11} ${y - height}h22v${height}h-22z`, ribbon)).join(''),
    shadow: [-9, -4],
    light: [4, 2],
  });
}

const lid = (y: number, width: number, height: number, colour: string, ribbon: string): Part => ({
  outline: points(
    `${-width / 2} ${y}, ${-width / 2 + 6} ${y - height}, 0 ${y - height - 7}, ${width / 2 - 6} ${y - height}, ${width / 2} ${y}, 0 ${y + 5}`,
  ),
  corner: 10,
  colour,
  inside: [-1, 1]
    .map((side) => plain(`M${side * (width / 2 - 42) - 11} ${y - height - 10}h22v${height + 20}h-22z`, ribbon))
    .join(''),
  shadow: [-8, -9],
  light: [4, 7],
});

/** Souvenirs in a gift box; the next storey is a gift as well. */
export function giftShop(stage: BuildingStage): string {
  const [paper, ribbon, cover] =
    stage === 1 ? ['#E7BE8A', '#C98A5A', '#C9794C'] : ['#FFDDA6', '#F58A5B', stage === 2 ? '#F0715A' : '#EE6A58'];
  const goods = shelf(-86, -104, 50) + shelf(38, -104, 50) + at(keeper(clerk), 4, -18);
  const onCounter =
    at(plush(6, 0.44), -80, -66) +
    (stage > 1 ? at(plush(8, 0.42), 76, -66) : '') +
    (stage > 2 ? at(plush(5, 0.4), 44, -66) : '');
  const upper =
    box(-286, 170, 58, '#BFE6DC', '#2FAFA5') +
    porthole(-32, -312, 13, '#F0715A') +
    porthole(32, -312, 13, '#F0715A') +
    build(lid(-338, 190, 20, '#2FAFA5', '#FFD15C')) +
    at(bow(30, '#FFC13B'), 0, -362);
  const top = stage === 4 ? upper : at(bow([0, 30, 42, 52][stage], '#FFC13B'), 0, -292 - stage * 3);
  return (
    groundShade(372) +
    (stage > 1 ? flag(-158, -274, 74, '#FFC13B') + flag(158, -274, 74, '#FFC13B') : '') +
    box(0, 336, 230, paper, ribbon) +
    plain('M-166 -34h332v32h-332z', shade(paper, 0.6), 0.5) +
    stall(goods, onCounter, stage === 1 ? '#D9935A' : '#45B8AE', '#E3A868') +
    top +
    build(lid(-214, 366, 70, cover, '#FFC13B')) +
    plate(storePlate.y, storePlate.width, storePlate.height, stage === 1 ? '#B5713F' : '#2F9F9A') +
    (stage > 2 ? lamp(-176, -166) + lamp(176, -166) + flowerBox(-160, -14, 84) + flowerBox(76, -14, 84) : '') +
    (stage > 2 ? lights(-106, 106, -58, 9, 10) : '')
  );
}

/** Icing that runs down a dome. */
const icing = (colour: string): string =>
  plain(
    'M-200 -330H200V-150Q184 -120 168 -152Q156 -186 142 -158Q128 -134 116 -170Q90 -230 60 -196Q30 -170 0 -198Q-30 -170 -60 -196Q-90 -230 -116 -168Q-128 -128 -142 -156Q-156 -184 -168 -148Q-184 -112 -200 -150Z',
    colour,
  ) + lineOf('M-146 -196Q-118 -254 -66 -276', light(colour, 1.6), 9);

const sprinkles = ['#FFFFFF', '#FFD15C', '#57B9E2', '#8ED0C6'];
const sprinkled = Array.from({ length: 34 }, (_, i) => {
  const [x, y] = [((i * 61.8) % 300) - 150, -176 - ((i * 29) % 104)];
  return lineOf(`M${Math.round(x)} ${y}l${i % 2 ? 7 : -5} ${i % 3 ? 5 : 7}`, sprinkles[i % 4], 4.4);
}).join('');

/** Ice cream out of an old eggshell. */
export function iceParlour(stage: BuildingStage): string {
  const sweet = stage === 1 ? '#F5C6A0' : '#F799A8';
  const dome: Part = {
    outline: points(
      '-158 -10, -172 -84, -162 -168, -126 -238, -66 -282, 0 -296, 66 -282, 126 -238, 162 -168, 172 -84, 158 -10, 0 -4',
    ),
    colour: '#FFF1D8',
    inside: icing(sweet) + (stage > 1 ? sprinkled : ''),
    shadow: [-16, -6],
    light: [6, 7],
  };
  const tubs = ['#F58FA0', '#8ED0C6', '#FFD978', '#B98A6A', '#C6B0E6']
    .slice(0, 2 + stage)
    .map(
      (colour, i) =>
        `<ellipse cx="${-70 + i * 28}" cy="-66" rx="13" ry="9" fill="${colour}" stroke="${tone.ink}" stroke-width="2.6"/>`,
    )
    .join('');
  const menu = lineOf('M-80 -116h34M-80 -102h26M50 -116h30M50 -102h24', '#E58F5A', 6);
  const upper =
    build({
      outline: points('-72 -240, -76 -296, -58 -338, 0 -358, 58 -338, 76 -296, 72 -240'),
      colour: '#FFF1D8',
      inside: plain(
        'M-100 -370H100V-318Q86 -302 72 -322Q54 -340 36 -322Q18 -306 0 -322Q-18 -340 -36 -322Q-54 -306 -72 -322Q-86 -334 -100 -318Z',
        '#8ED0C6',
      ),
      shadow: [-9, -4],
      light: [4, 5],
    }) +
    porthole(-50, -300, 10, '#F799A8') +
    porthole(50, -300, 10, '#F799A8');
  const sign = [['#FFE3A8'], ['#F799A8'], ['#8ED0C6', '#F799A8'], ['#F799A8']][stage - 1];
  return (
    groundShade(376) +
    (stage > 1 ? flag(-150, -196, 106, '#57B9E2') + flag(150, -196, 106, '#57B9E2') : '') +
    (stage === 4 ? upper : '') +
    at(cone([24, 32, 30, 18][stage - 1], sign), 0, stage === 4 ? -348 : -280) +
    build(dome, wall(-164, -58, 328, 58, '#F3D2A2', 3)) +
    stall(menu + at(keeper(confectioner), 4, -18), '', '#57B9E2', '#FFE3B5') +
    counter(-106, -68, 212, '#FFE3B5') +
    tubs +
    plate(storePlate.y, storePlate.width, storePlate.height, stage === 1 ? '#C08A6A' : '#4DA9D6') +
    (stage > 2 ? lamp(-166, -150) + lamp(166, -150) + lights(-106, 106, -48, 10, 10) : '')
  );
}
