import type { Activity } from '../ParkPlayer';
import { bubbles } from './bubbles';
import { calendar } from './calendar';
import { eggs } from './eggs';
import { expeditions } from './expeditions';
import { fishing } from './fishing';
import { guests } from './guests';
import { hopscotch } from './hopscotch';
import { league } from './league';
import { missions } from './missions';
import { relics } from './relics';
import { shop } from './shop';

/** All that there is beside the park. What pays comes first, what costs last. */
export const activities: readonly Activity[] = [
  missions,
  calendar,
  guests,
  bubbles,
  eggs,
  fishing,
  hopscotch,
  expeditions,
  league,
  relics,
  shop,
];
