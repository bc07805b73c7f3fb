import type { PackageDef } from '../format/screen';
import { glyphLetters, glyphPicture, speciesIds, vornPicture } from '../names';
import { dialogComponents } from './dialogs/index';
import { digComponents } from './dig/index';
import { parkComponents } from './park/index';
import { pieceComponents } from './pieces/index';
import { revivalComponents } from './revival/index';

const growths = [1, 2, 3] as const;

/** What is on the screen when the game opens: the home screen, the gate and the park behind it. */
const first = [
  'MainDlg',
  'TopDlg',
  'MoneyTopDlg',
  'red_point',
  'GatePage',
  'MeadowPage',
  'MeadowPage2',
  'VornScene',
  'shadowScene',
  // Boards in the park show whoever lives there.
  ...speciesIds.flatMap((species) => growths.map((growth) => vornPicture(species, growth, 'icon'))),
];

/** The main package: the pieces that all screens share, and every dialog and park page. */
export const gameUi: PackageDef = {
  name: 'GameUI',
  path: 'UI/GameUI/GameUI',
  components: [...pieceComponents, ...parkComponents, ...dialogComponents, ...digComponents, ...revivalComponents],
  pictures: [
    'icon_share',
    'icon_video',
    'icon_popularity',
    'icon_level',
    'default_avatar',
    'reddot',
    ...glyphLetters.flatMap((letter) => [glyphPicture('hurt', letter), glyphPicture('crit', letter)]),
  ],
  first,
};
