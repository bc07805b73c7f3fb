/*
 * Builds the habitat window, whose two tabs each show a component of their own: one to raise the
 * habitat's level, with stars and three figures, and one to merge two vorns into the next, with a
 * table of six cells. The window's `toggle` picks the tab, while each tab has its own controller
 * for the last level. Stars, cells and table are placed by component name and so exported with the
 * rest. Values reach them by paths through the children's names, which makes those names part of
 * the contract.
 */
import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { areaStage, areas, darkPicture, img, itemPicture, levelBadge, ui, vornPicture } from '../../names';
import {
  bar,
  button,
  component,
  costButton,
  disabledTitle,
  figure,
  grow,
  heading,
  image,
  levelMark,
  line,
  makeButton,
  on,
  picture,
  popup,
  redDot,
  tabs,
  title,
  track,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';
import { statCard, tag } from './parts';

/**
 * Both tabs and the window's height use it, so that each tab fills the window and neither changes
 * its size.
 */
const size = { width: 656, height: 636 };
/**
 * The span that the pictures at the top take: 26 + 604 = 630, which leaves 26 on the right as
 * well.
 */
const inside = { x: 26, width: 604 };

/** Page 1 of its controller is lit. The new star falls into its place, then code lights it. */
const star: ComponentDef = {
  name: 'HabitatStar',
  width: 46,
  height: 46,
  opaque: false,
  controllers: [{ name: 'show', pages: ['dark', 'lit'] }],
  children: [
    ...['star_dark', 'star'].map((name, page) =>
      image(name, { x: 0, y: 0, width: 46, height: 46 }, { pages: on('show', page) }),
    ),
    image('star', { x: 0, y: 0, width: 46, height: 46 }, { name: 'falling', pivot: [0.5, 0.5], alpha: 0 }),
  ],
  transitions: [
    {
      name: 't0',
      tracks: [
        track('falling', 'alpha', [0, 0, 'linear'], [0.12, 1, 'hold'], [0.6, 0]),
        track('falling', 'rotation', [0, -140, 'quadOut'], [0.42, 0]),
        ...grow('falling', [0, 3.4, 'quadIn'], [0.34, 0.8, 'backOut'], [0.6, 1]),
      ],
    },
  ],
};

/**
 * 340 x 104 is also the box in which `upgrade` places this button; the red dot near its right end
 * is set for that width, so change both together.
 */
const upgradeButton = makeButton('HabitatUpgradeButton', 'amber', {
  width: 340,
  height: 104,
  title: { x: 16, y: 6, width: 308, height: 46 },
  children: [redDot('reminder', 326, 14)],
});

/** Both tabs say where it ends: the button stays, without a price. */
const levels = { name: 'isMaxLevel', pages: ['possible', 'last'] };
/**
 * Marks what makes sense while there is a next level, such as the price; it goes by the page's
 * index, so the order in `levels` matters.
 */
const possible = on('isMaxLevel', 0);
/**
 * The words lie over the lower part of the button, from 528 to 564 of its 480 to 584, where they
 * take turns with the price. They let presses through to the button, which stays. `x` must be the
 * button's centre less 140: 158 + 170 - 140 = 188 in one tab, 294 + 168 - 140 = 322 in the other.
 */
const atLast = (words: string, x: number): ChildDef =>
  title(
    words,
    { x, y: 528, width: 280, height: 36 },
    { ...disabledTitle, size: 26, touchable: false, pages: on('isMaxLevel', 1) },
  );

/**
 * The controller `area` has a page for each known area, and `n7` gets its picture from that page,
 * so a new area needs no change here beyond its art. The five stars stand at 205 to 405 and end at
 * 451, which leaves 9 at both ends of the dark pill from 196 to 460. The three cards are 194 wide
 * at steps of 205 and fill the span from 26 to 630.
 */
const upgrade: ComponentDef = {
  name: 'HabitatUpgrade',
  ...size,
  opaque: false,
  controllers: [levels, { name: 'area', pages: [...areas] }],
  children: [
    image('well_meadow', { ...inside, y: 26, height: 258 }),
    picture(
      'n7',
      { ...inside, y: 26, height: 258 },
      {
        pages: [
          {
            controller: 'area',
            set: Object.fromEntries(areas.map((area) => [area, { icon: img(areaStage(area)) }])),
          },
        ],
      },
    ),
    // Whoever has grown most here.
    picture('resident', { x: 238, y: 92, width: 180, height: 142 }, { valign: 'bottom' }),
    image('pill_ink', { x: 196, y: 38, width: 264, height: 56 }),
    ...[1, 2, 3, 4, 5].map(
      (n): ChildDef => component('HabitatStar', { name: `star_${n}`, x: 155 + n * 50, y: 42, touchable: false }),
    ),
    heading('等级1', { x: 32, y: 294, width: 130, height: 42 }, { name: 'level', size: 32, fit: 'shrink' }),
    bar('progress', 'leaf', { x: 160, y: 294, width: 440, height: 42 }),
    // The next star waits at the end of the way.
    image('star', { x: 578, y: 286, width: 56, height: 56 }),
    // Most levels have no condition: it stands on the grass, where nothing is missing without it.
    line(
      '',
      { x: 40, y: 240, width: 576, height: 38 },
      { name: 'barTip', align: 'center', colour: tone.white, outline: tone.ink, fit: 'shrink' },
    ),
    ...statCard({ label: '沃恩数量', icon: 'goal_habitat', value: 'vornNum', gain: 'addVorn' }, 26, 350, 194),
    ...statCard({ label: '金币上限', icon: 'item_11', value: 'coinSize', gain: 'addCoinMax' }, 231, 350, 194),
    ...statCard({ label: '每小时赚', icon: 'item_1', value: 'outPut', gain: 'outputAdd' }, 436, 350, 194),
    ...costButton(
      { button: 'upgradeBtn', icon: 'costIcon', number: 'costNum', pill: 'pricePill' },
      '升级',
      { x: 158, y: 480, width: 340, height: 104 },
      { of: 'HabitatUpgradeButton', priced: possible },
    ),
    atLast('已经满级啦', 188),
  ],
};

const cellSize = { width: 106, height: 142 };

/**
 * The step is smaller than a cell, so neighbours overlap by 3.2. That makes six of them fit
 * exactly: 5 * 102.8 + 106 = 620. The names n0 to n5 count from 0.
 */
const table: ComponentDef = {
  name: 'HabitatTable',
  width: 620,
  height: cellSize.height,
  opaque: false,
  children: [0, 1, 2, 3, 4, 5].map((n) => component('HabitatCell', { name: `n${n}`, x: n * 102.8, y: 0 })),
};

/**
 * Plain and chosen look share one place, and the page of `choose` lets one of them be seen.
 */
const cellLook = (picture: string, page: number): ChildDef =>
  image(picture, { x: 0, y: 0, ...cellSize }, { pages: on('choose', page) });

/** A vorn with its level above, and below how many there are. */
const cell: ComponentDef = {
  name: 'HabitatCell',
  ...cellSize,
  controllers: [{ name: 'choose', pages: ['plain', 'chosen'] }],
  children: [
    cellLook('cell', 0),
    cellLook('cell_on', 1),
    picture('vornLoader', { x: 9, y: 16, width: 88, height: 84 }, { valign: 'bottom' }),
    figure('', { x: 14, y: 99, width: 78, height: 34 }, { name: 'numText', size: 28, align: 'center' }),
    levelMark(5, -9),
    redDot('n3', 92, 14),
  ],
};

/**
 * On the stage, two of the left vorn become the bigger one on the right; both pictures are set on
 * their lower edge, at 290 and 292. The three sparkles take their places and sizes from lists read
 * by index, so another one needs an entry in each list. The table is 620 wide at 18, centred in
 * 656, and ends at 464, above the buttons at 480.
 */
const merge: ComponentDef = {
  name: 'HabitatMerge',
  ...size,
  opaque: false,
  controllers: [levels],
  children: [
    image('stage_merge', { ...inside, y: 26, height: 284 }),
    picture('leftLoader', { x: 38, y: 92, width: 204, height: 198 }, { valign: 'bottom' }),
    title('×2', { x: 206, y: 236, width: 90, height: 52 }, { face: 'number', size: 38, pages: possible }),
    image('arrow', { x: 282, y: 138, width: 68, height: 72 }),
    picture('rightLoader', { x: 358, y: 40, width: 256, height: 252 }, { valign: 'bottom' }),
    ...['sparkle', 'sparkle', 'sparkle'].map((name, i) =>
      image(name, { x: [360, 574, 400][i], y: [68, 48, 40][i], width: [40, 34, 24][i], height: [40, 34, 24][i] }),
    ),
    ...tag('nameText', '', { x: 40, y: 38, width: 196, height: 42 }),
    title('待开放', { x: 404, y: 236, width: 164, height: 50 }, { name: 'rightText', size: 34, visible: false }),
    component('HabitatTable', { name: 'vornTable', x: 18, y: 322 }),
    line('', { x: 32, y: 586, width: 592, height: 34 }, { name: 'conditionText', align: 'center', pages: possible }),
    button('jumpBtn', '寻找沃恩', 'lagoon', { x: 26, y: 480, width: 252, height: 104 }),
    ...costButton(
      { button: 'mergeBtn', icon: 'costIcon', number: 'costNum', pill: 'pricePill' },
      '合成',
      { x: 294, y: 480, width: 336, height: 104 },
      { priced: possible },
    ),
    atLast('已经最大啦', 322),
  ],
};

/**
 * The components are tied to `toggle` by index, the tabs by page name, and the tabs stand in the
 * other order, merging first. Reordering the controller's pages would therefore swap the contents
 * but not the words.
 */
const habitat = popup({
  name: 'HabitatDlg',
  title: '沃恩围栏',
  height: size.height,
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['upgrade', 'merge'] }],
  children: [
    component('HabitatUpgrade', { name: 'upCom', x: 0, y: 0, pages: on('toggle', 0) }),
    component('HabitatMerge', { name: 'mergeCom', x: 0, y: 0, pages: on('toggle', 1) }),
    ...tabs('toggle', [
      { words: '合成', page: 'merge' },
      { words: '升级', page: 'upgrade' },
    ]),
  ],
});

export const habitatComponents: ComponentDef[] = [star, upgradeButton, upgrade, table, cell, merge, habitat];

/**
 * Cells count from 0 but pictures and badges from 1, hence n + 1. Cell 0 with 5 owned shows
 * picture 1, '5' and the red dot; one owned shows '1' without a dot, as a merge takes two. With
 * none owned the dark picture stands there and the number stays empty.
 */
const mergeCell = (n: number, owned: number): ScreenState => ({
  [`mergeCom/vornTable/n${n}/vornLoader`]: img(owned ? vornPicture(2, n + 1, 'portrait') : darkPicture(2, n + 1)),
  [`mergeCom/vornTable/n${n}/badge`]: ui(levelBadge(2, n + 1)),
  [`mergeCom/vornTable/n${n}/numText`]: owned ? String(owned) : '',
  [`mergeCom/vornTable/n${n}/n3`]: owned > 1,
});

/**
 * The six cells' records are merged into one, then the rest is laid over them. `toggle: 1` opens
 * the merging tab. The chosen cell n1 holds picture 2, so the left side shows 2 and the right side
 * 3; choosing another cell here means changing both pictures and the name with it.
 */
export const habitatStates: ScreenStates = {
  HabitatDlg: {
    toggle: 1,
    ...Object.assign({}, ...[5, 2, 1, 0, 0, 0].map((owned, n) => mergeCell(n, owned))),
    'mergeCom/vornTable/n1/choose': 1,
    'mergeCom/nameText': '石角沃恩',
    'mergeCom/leftLoader': img(vornPicture(2, 2, 'portrait')),
    'mergeCom/rightLoader': img(vornPicture(2, 3, 'portrait')),
    'mergeCom/conditionText': '合成条件：公园等级12',
    'mergeCom/costIcon': ui(itemPicture(1)),
    'mergeCom/costNum': '1250',
    'upCom/area': 'desert',
    'upCom/resident': img(vornPicture(2, 3, 'portrait')),
    'upCom/level': '等级12',
    'upCom/progress': [12, 15],
    'upCom/barTip': '进阶条件：石角沃恩等级3',
    'upCom/star_1/show': 1,
    'upCom/star_2/show': 1,
    'upCom/vornNum': '5/5',
    'upCom/coinSize': '2900000',
    'upCom/outPut': '9720/时',
    'upCom/addVorn': '+1',
    'upCom/addCoinMax': '+1350000',
    'upCom/outputAdd': '+2160',
    'upCom/costIcon': ui(itemPicture(1)),
    'upCom/costNum': '1250',
  },
};
