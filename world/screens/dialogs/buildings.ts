/*
 * Lays out the windows of the ticket lobby, of a store and of the opening day. The first two share
 * the stage with the building, the upgrade button and the controller that tells whether the top
 * level is reached; the shared parts name that controller, so a window that uses them must have
 * it. Whatever is fastened to the building is worked out from the measures of its art and scaled
 * to the box in which it stands. When the building jumps, its parts stay together because their
 * pivots lie on one ground line.
 */
import { buildingFoot, buildingSize } from '../../art/buildings/index';
import { lobbyPlate, ticketWindow } from '../../art/buildings/lobby';
import { storePlate } from '../../art/buildings/stores';
import type { ChildDef, ComponentDef, TextChild, TrackDef, TransitionDef } from '../../format/screen';
import { buildingPicture, img, itemPicture, ui } from '../../names';
import {
  type Box,
  bar,
  button,
  costButton,
  image,
  line,
  type More,
  on,
  paragraph,
  picture,
  popup,
  ribbonLine,
  title,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { gain, statCard, tag } from './parts';

/** The building jumps for joy with all that belongs to it, and there is light behind it. */
const flash = (...building: string[]): TransitionDef => ({
  name: 't0',
  tracks: [
    ...building.map(
      (child): TrackDef =>
        track(child, 'scaleY', [0, 1, 'quadOut'], [0.1, 0.9, 'quadOut'], [0.26, 1.12, 'backOut'], [0.5, 1]),
    ),
    track('light', 'alpha', [0, 0, 'quadOut'], [0.16, 1, 'quadIn'], [0.7, 0]),
    track('light', 'rotation', [0, 0, 'linear'], [0.7, 40]),
  ],
});

/** Below the ribbon, on the grass; a building's picture is 440 x 400. */
const standing: Box = { x: 181, y: 52, width: 294, height: 267 };

/** The name belongs on the building's plate, which every stage has at the same place. */
function nameOn(plate: typeof lobbyPlate, words: string, size: number, more: More<TextChild>): ChildDef {
  // From the art's measures to the window's: 294 / 440 is about 0.668, and 400 times that is the
  // 267 of the box.
  const k = standing.width / buildingSize.width;
  // The words keep 34 of the art's units free at each end of the plate, so they stay centred: a
  // plate of 300 would give a start of -116 from the foot and a width of 232. The text shrinks by
  // the same factor: 44 becomes 29.4 in the lobby, 36 about 24 in a store.
  return title(
    words,
    {
      x: standing.x + (buildingFoot.x - plate.width / 2 + 34) * k,
      y: standing.y + (buildingFoot.y + plate.y - plate.height / 2 - 4) * k,
      width: (plate.width - 68) * k,
      height: plate.height * k,
    },
    { size: size * k, ...more },
  );
}

/** The seller behind her counter, below the awning. */
function seller(): ChildDef[] {
  const k = standing.width / buildingSize.width;
  const [width, height] = [130 * k, 132 * k];
  // Centres the seller on the ticket window; the half width taken off is already scaled, so it
  // stays outside the brackets.
  const x = standing.x + (buildingFoot.x + ticketWindow.x + ticketWindow.width / 2) * k - width / 2;
  // Her picture begins 127 units above the window's lower edge and is 132 high, so 5 units reach
  // below that edge.
  const y = standing.y + (buildingFoot.y + ticketWindow.y + ticketWindow.height - 127) * k;
  const ground = standing.y + standing.height;
  // A pivot counts in the picture's own heights from its top, and this one lies on the ground and
  // not at the picture's foot. With a top at 200 and a height of 88.2 it would be (319 - 200) /
  // 88.2, about 1.35. With a plain 1 she would stretch from her own lower edge and slip out of the
  // window during the jump.
  const pivot: [number, number] = [0.5, (ground - y) / height];
  return [
    image('ticket_seller', { x, y, width, height }, { name: 'seller', pivot, pages: on('sells', 'yes') }),
    image('ticket_seller_asleep', { x, y, width, height }, { name: 'sleeper', pivot, pages: on('sells', 'no') }),
    image('ticket_awning', standing, { name: 'awning', pivot: [0.5, 1] }),
  ];
}

const nameOnLobby = () => nameOn(lobbyPlate, '沃恩乐园', 44, { outline: ribbonLine });

/** Where a building stands, with its level at its feet. */
const view: ChildDef[] = [
  image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
  image('rays', { x: 148, y: 0, width: 360, height: 360 }, { name: 'light', pivot: [0.5, 0.5], alpha: 0 }),
  picture('icon', { ...standing }, { valign: 'bottom', pivot: [0.5, 1] }),
  ...tag('level', '等级1', { x: 40, y: 262, width: 130, height: 44 }),
];

/**
 * This and the next are the two sides of one controller, so that a child with one of them gives
 * way to a child with the other.
 */
const isTop = on('maxLv', 'yes');
const canGrow = on('maxLv', 'no');

/**
 * An upgrade's button, and what it asks for below, where nothing is missing without it; at the top level only a word that there
 * is no more.
 */
const upgrade = (y: number): ChildDef[] => [
  line(
    '',
    { x: 32, y: y + 106, width: 592, height: 34 },
    { name: 'barTip', align: 'center', fit: 'shrink', pages: canGrow },
  ),
  ...costButton(
    { button: 'upgradeBtn', icon: 'costIcon', number: 'costNum', pill: 'pricePill' },
    '升级',
    { x: 158, y, width: 340, height: 104 },
    { more: { pages: canGrow } },
  ),
  image('button_stone', { x: 158, y: y + 4, width: 340, height: 96 }, { pages: isTop }),
  title(
    '已满级',
    { x: 158, y: y + 6, width: 340, height: 84 },
    { colour: '#F3E9DA', outline: '#8E7A6C', pages: isTop },
  ),
];

/**
 * Starts on page 1, 'no', so an upgrade is on offer until the page is changed.
 */
const maxLv = [{ name: 'maxLv', pages: ['yes', 'no'], page: 1 }];

/**
 * Label, bar and gain end at 630, which leaves the 26 that the stage has too. The bar's name is
 * also the key for its values and the start of the path to its title.
 */
const barRow = (label: string, name: string, add: string, y: number, colour: 'teal' | 'amber'): ChildDef[] => [
  line(label, { x: 32, y, width: 104, height: 42 }),
  // Code fills the bar of the time only: the other one carries its numbers on an empty trough.
  bar(name, colour, { x: 142, y, width: 332, height: 42 }, { value: 0, max: 1 }),
  gain(add, { x: 484, y, width: 146, height: 42 }),
];

/**
 * Both sellers jump though just one is seen, so the jump looks right on either page of `sells`.
 * The height is the upgrade's y and 156 more, 446 + 156 = 602: its condition line ends 140 below
 * that y, and 16 stay free.
 */
const lobby = popup({
  name: 'TicketLobbyDlg',
  title: '售票厅',
  height: 602,
  controllers: [...maxLv, { name: 'sells', pages: ['yes', 'no'] }],
  transitions: [flash('icon', 'seller', 'sleeper', 'awning')],
  children: [
    ...view,
    ...seller(),
    nameOnLobby(),
    ...barRow('还能售票', 'timeProBar', 'addTime', 336, 'teal'),
    ...barRow('门票收入', 'incomeProBar', 'addIncome', 388, 'amber'),
    ...upgrade(446),
  ],
});

/**
 * The title has no fixed words but a name, so the state can fill it; the sign on the plate is
 * filled separately and needs the same words. The two cards stand side by side in the row at 334:
 * 26 + 296 + 12 = 334 is also where the second one begins. The height again follows the upgrade:
 * 466 + 156 = 622.
 */
const store = popup({
  name: 'StoreDlg',
  titleName: 'name',
  height: 622,
  controllers: maxLv,
  transitions: [flash('icon')],
  children: [
    ...view,
    nameOn(storePlate, '', 36, { name: 'sign', outline: '#00515E', fit: 'shrink' }),
    ...statCard({ label: '每秒赚金币', icon: 'item_1', value: 'ticketPrice', gain: 'addPrice' }, 26, 334, 296),
    ...statCard({ label: '金币上限', icon: 'item_11', value: 'size', gain: 'addSize' }, 334, 334, 296),
    ...upgrade(466),
  ],
});

/**
 * Shows the lobby's first stage by a fixed address in an unnamed picture, so it needs no values
 * and its state is empty. Level, light and upgrade are left out, and with them the controller they
 * would ask for.
 */
const opening = popup({
  name: 'TicketOpenDlg',
  title: '准备开园',
  height: 564,
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
    picture('', { ...standing }, { url: img(buildingPicture('lobby', 1)), valign: 'bottom' }),
    nameOnLobby(),
    paragraph(
      '游客们早就等在门口啦！\n打开大门，让他们来看看沃恩。',
      { x: 40, y: 336, width: 576, height: 80 },
      { size: 26, bold: true, align: 'center' },
    ),
    button('openBtn', '开门迎客', 'amber', { x: 158, y: 430, width: 340, height: 100 }),
  ],
});

export const buildingComponents: ComponentDef[] = [lobby, store, opening];

/**
 * The keys are the names that `upgrade` gives to the price's icon and number, so both windows can
 * spread it.
 */
const cost = { costIcon: ui(itemPicture(1)), costNum: '98500' };

/**
 * The time bar counts in seconds: 3200 of 5400, and 53 * 60 + 20 = 3200 gives its title. The
 * income bar gets a title alone, in keeping with its empty trough.
 */
export const buildingStates: ScreenStates = {
  TicketLobbyDlg: {
    level: '等级8',
    icon: img(buildingPicture('lobby', 3)),
    timeProBar: [3200, 5400],
    'timeProBar/title': '53分20秒',
    'incomeProBar/title': '45600 / 164K',
    addTime: '+30分0秒',
    addIncome: '+16400',
    ...cost,
  },
  StoreDlg: {
    name: '纪念品店',
    sign: '纪念品店',
    level: '等级12',
    icon: img(buildingPicture('gift', 3)),
    ticketPrice: '46',
    addPrice: '+16',
    size: '331K',
    addSize: '+115K',
    barTip: '升级条件：公园等级达到20级',
    ...cost,
  },
  TicketOpenDlg: {},
};
