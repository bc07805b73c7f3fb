import type { PackageDef } from '../format/screen';
import { glyphLetters, glyphPicture } from '../names';
import { dialogComponents } from './dialogs/index';
import { digComponents } from './dig/index';
import { parkComponents } from './park/index';
import { pieceComponents } from './pieces/index';
import { revivalComponents } from './revival/index';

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
};
