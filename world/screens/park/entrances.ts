import { buildingFoot, buildingSize } from '../../art/buildings/index';
import { lobbyPlate, ticketWindow } from '../../art/buildings/lobby';
import { storePlate } from '../../art/buildings/stores';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { type BuildingKind, buildingPicture, img } from '../../names';
import {
  anchor,
  bubble,
  component,
  emptied,
  figure,
  hand,
  image,
  incomeBar,
  picture,
  ribbonLine,
  title,
} from '../pieces/index';
import { adrift } from './adrift';
import { clouds, parkPage, prop } from './land';
import { wheel } from './landmarks';

/** Room above a building for what floats over its roof. */
const rise = 96;
const size = { width: buildingSize.width, height: buildingSize.height + rise };
const whole = { x: 0, y: 0, ...buildingSize };

/** The building itself: a button whose picture grows with its level. */
const build = (name: string, kind: BuildingKind): ComponentDef => ({
  name,
  kind: 'button',
  ...buildingSize,
  children: [picture('icon', whole, { url: img(buildingPicture(kind, 3)), fit: 'stretch' })],
});

/** The building's name, over the plate that every stage has at the same place. */
const nameOn = (
  words: string,
  plate: { y: number; width: number; height: number },
  textSize: number,
  outline: string,
) =>
  title(
    words,
    {
      x: buildingFoot.x - plate.width / 2 + 34,
      y: rise + buildingFoot.y + plate.y - plate.height / 2 - 4,
      width: plate.width - 68,
      height: plate.height,
    },
    { size: textSize, outline, touchable: false },
  );

/** Over a store's roof, on the same bubble as the lobby's coins. */
const storeTill = incomeBar('StoreTill', bubble(107, 88, 244, 72, 'bubble_reward'));

const lobbyComponents: ComponentDef[] = [
  build('LobbyBuilding', 'lobby'),
  {
    /** What the lobby holds, over its roof. A press takes it. */
    name: 'LobbyCoins',
    kind: 'button',
    width: 184,
    height: 92,
    children: [
      ...bubble(92, 88, 180, 64, 'bubble_reward'),
      image('item_1', { x: 10, y: 10, width: 54, height: 54 }, { touchable: false }),
      figure(
        '2,480',
        { x: 66, y: 10, width: 108, height: 56 },
        { name: 'numText', size: 30, align: 'center', fit: 'shrink', touchable: false },
      ),
    ],
  },
  {
    name: 'TicketLobby',
    ...size,
    opaque: false,
    children: [
      component('LobbyBuilding', { name: 'build', x: 0, y: rise, ...buildingSize }),
      nameOn('沃恩乐园', lobbyPlate, 44, ribbonLine),
      component('LobbyCoins', { name: 'incomeProgress', x: 128, y: 0, width: 184, height: 92 }),
      hand('hand', buildingFoot.x - 60, rise + buildingFoot.y - 150, { visible: false }),
    ],
  },
];

function store(kind: 'gift' | 'ice', words: string, outline: string): ComponentDef[] {
  const name = kind === 'gift' ? 'GiftStore' : 'IceStore';
  return [
    build(`${name}Building`, kind),
    {
      name,
      ...size,
      pivot: [0.5, (rise + buildingFoot.y) / size.height],
      opaque: false,
      children: [
        component(`${name}Building`, { name: 'build', x: 0, y: rise, ...buildingSize }),
        nameOn(words, storePlate, 36, outline),
        component('StoreTill', { name: 'incomeProgress', x: 113, y: 0, width: 214, height: 72 }),
        component('IncomeFlyer', { name: 'incomeAnim', x: 130, y: 10, touchable: false }),
        hand('hand', buildingFoot.x, rise + buildingFoot.y - 120, { visible: false }),
      ],
      transitions: [emptied],
    },
  ];
}

/** A building with the middle of its foot at x, y. */
const stand = (of: string, name: string, x: number, y: number): ChildDef =>
  component(of, { name, x: x - buildingFoot.x, y: y - buildingFoot.y - rise, ...size });

/** The queue's head stands at x 330, so there is the ticket window. */
const lobbyFoot = { x: 330 - ticketWindow.x - ticketWindow.width / 2, y: 1172 };
const counterTop = lobbyFoot.y + ticketWindow.y + ticketWindow.height;

/** She leans on the counter, below the awning: both are sorted right after the lobby. */
const seller: ChildDef[] = [
  { ...anchor('ticketManRoot', 330, counterTop), height: lobbyFoot.y + 8.3 - counterTop },
  image(
    'ticket_awning',
    { x: lobbyFoot.x - buildingFoot.x, y: lobbyFoot.y - buildingFoot.y + 0.6, ...buildingSize },
    { touchable: false },
  ),
];

const court = (area: 'meadow' | 'desert') =>
  image(`forecourt_${area}`, { x: 0, y: 1128, width: 720, height: 130 }, { touchable: false });

const gate = parkPage({
  name: 'GatePage',
  ground: 'meadow',
  sky: [
    prop('sun', 206, 556),
    ...clouds([330, 640], [630, 606]),
    adrift('balloon_rising', 392, 566, 1.4),
    wheel(580, 680),
  ],
  behind: [
    prop('tree_round', 214, 884, { flip: true }),
    prop('cycad', 300, 872, { scale: 0.7 }),
    prop('tree_gold', 560, 880, { scale: 0.95 }),
    prop('tree_round', 650, 902, { scale: 1.25 }),
    prop('statue', 104, 1100),
    court('meadow'),
  ],
  among: [
    prop('bush', 206, 1150, { scale: 0.9 }),
    prop('fern', 634, 1150),
    prop('flower_bed', 676, 1168),
    stand('TicketLobby', 'ticketLobby', lobbyFoot.x, lobbyFoot.y),
    ...seller,
    prop('flower_bed', 62, 1120, { scale: 0.9 }),
    prop('flower_bed', 152, 1122, { scale: 0.9 }),
    prop('lantern', 168, 1190),
    prop('lantern', 644, 1190, { flip: true }),
    prop('bench', 70, 1196),
    // Before the ticket window, where people queue when the gate is closed.
    prop('ropes', 330, 1226),
  ],
  front: [],
  end: 'left',
});

const storeFoot = { x: 360, y: 1164 };

const gift = parkPage({
  name: 'GiftPage',
  ground: 'gift',
  sky: [prop('sun', 154, 556), adrift('flyers', 560, 520), ...clouds([330, 500], [620, 620])],
  behind: [
    prop('tree_round', 90, 892, { scale: 1.1 }),
    prop('cycad', 170, 876, { scale: 0.8 }),
    prop('palm', 620, 884, { scale: 1.1 }),
    prop('cactus', 690, 900, { scale: 0.9 }),
    court('meadow'),
  ],
  among: [
    stand('GiftStore', 'store', storeFoot.x, storeFoot.y),
    prop('bush', 100, 1100),
    prop('bench', 84, 1184),
    prop('boulders_clay', 640, 1098, { scale: 0.8 }),
    prop('lantern', 596, 1188),
    prop('agave', 668, 1190),
  ],
  front: [],
});

const ice = parkPage({
  name: 'IcePage',
  ground: 'ice',
  sky: [prop('sun', 210, 550), adrift('balloon_blue', 560, 520), ...clouds([380, 500], [90, 620])],
  behind: [
    prop('palm', 106, 890, { scale: 1.05 }),
    prop('cactus_small', 206, 872, { scale: 0.8 }),
    prop('fir', 600, 884, { scale: 1.1 }),
    prop('fir', 676, 904, { scale: 1.35 }),
    court('desert'),
  ],
  among: [
    stand('IceStore', 'store', storeFoot.x, storeFoot.y),
    prop('boulders_clay', 90, 1090, { scale: 0.8 }),
    prop('bench', 84, 1184),
    prop('lantern', 596, 1188),
    prop('snow_vorn', 656, 1120, { scale: 0.9 }),
    prop('bush_snow', 672, 1190, { scale: 0.8 }),
  ],
  front: [],
});

export const entranceComponents: ComponentDef[] = [
  ...lobbyComponents,
  storeTill,
  ...store('gift', '纪念品店', '#00515E'),
  ...store('ice', '冷饮店', '#265795'),
  gate,
  gift,
  ice,
];
