import { battleStates } from './battle/index';
import { calendarStates } from './calendar/index';
import { collectionStates } from './collection/index';
import { developerStates } from './developer/index';
import { dialogStates } from './dialogs/index';
import { digStates } from './dig/index';
import { eggsStates } from './eggs/index';
import { eventsStates } from './events/index';
import { expeditionsStates } from './expeditions/index';
import { fishingStates } from './fishing/index';
import { friendsStates } from './friends/index';
import { hopscotchStates } from './hopscotch/index';
import { mailStates } from './mail/index';
import { missionsStates } from './missions/index';
import { promotionsStates } from './promotions/index';
import { redPacketsStates } from './redPackets/index';
import { revivalStates } from './revival/index';
import { talentsStates } from './talents/index';

/** Which figure stands at an empty anchor. */
export interface FigureState {
  rig: string;
  action?: string;
  scale?: number | [number, number];
  /** Its feet, seen from the anchor. */
  at?: [x: number, y: number];
}

/**
 * A typical moment of a screen, for pictures: what the game's code would set, by the path of the child. Texts and the
 * addresses of pictures are words, controllers take the name or number of a page, lists the states of their cells,
 * bars a value and its maximum, and anything is shown or hidden by true and false.
 */
export interface ScreenState {
  [path: string]: string | number | boolean | [value: number, max: number] | ScreenState[] | FigureState;
}

/** By the screen's name. */
export type ScreenStates = Record<string, ScreenState>;

/** What the preview and the gallery show of each screen. */
export const screenStates: ScreenStates = {
  ...dialogStates,
  ...digStates,
  ...revivalStates,
  ...missionsStates,
  ...eventsStates,
  ...collectionStates,
  ...redPacketsStates,
  ...promotionsStates,
  ...mailStates,
  ...calendarStates,
  ...friendsStates,
  ...talentsStates,
  ...battleStates,
  ...expeditionsStates,
  ...fishingStates,
  ...hopscotchStates,
  ...eggsStates,
  ...developerStates,
};
