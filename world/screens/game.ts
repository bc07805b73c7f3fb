import type { PackageDef } from '../format/screen';
import { glyphPictures } from '../names';
import { battleComponents } from './battle/index';
import { calendarComponents } from './calendar/index';
import { collectionComponents } from './collection/index';
import { developerComponents } from './developer/index';
import { dialogComponents } from './dialogs/index';
import { digComponents } from './dig/index';
import { eggsComponents } from './eggs/index';
import { eventsComponents } from './events/index';
import { expeditionsComponents } from './expeditions/index';
import { fishingComponents } from './fishing/index';
import { friendsComponents } from './friends/index';
import { hopscotchComponents } from './hopscotch/index';
import { mailComponents } from './mail/index';
import { missionsComponents } from './missions/index';
import { parkComponents } from './park/index';
import { pieceComponents } from './pieces/index';
import { promotionsComponents } from './promotions/index';
import { redPacketsComponents } from './redPackets/index';
import { revivalComponents } from './revival/index';
import { talentsComponents } from './talents/index';

/** What a new player sees when the game opens: the greeting, the home screen, the gate, and the site beside it. */
const first = [
  'GuideDlg',
  'MainDlg',
  'TopDlg',
  'MoneyTopDlg',
  'red_point',
  'GatePage',
  'ConstructionPage',
  'OpenLand',
  'shadowScene',
];

/** The main package: the pieces that all screens share, and every dialog and park page. */
export const gameUi: PackageDef = {
  name: 'GameUI',
  path: 'UI/GameUI/GameUI',
  components: [
    ...pieceComponents,
    ...parkComponents,
    ...dialogComponents,
    ...digComponents,
    ...revivalComponents,
    ...missionsComponents,
    ...eventsComponents,
    ...collectionComponents,
    ...redPacketsComponents,
    ...promotionsComponents,
    ...mailComponents,
    ...calendarComponents,
    ...friendsComponents,
    ...talentsComponents,
    ...battleComponents,
    ...expeditionsComponents,
    ...fishingComponents,
    ...hopscotchComponents,
    ...eggsComponents,
    ...developerComponents,
  ],
  pictures: ['icon_share', 'icon_video', 'icon_popularity', 'icon_level', 'default_avatar', 'reddot', ...glyphPictures],
  first,
};
