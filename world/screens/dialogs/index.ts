import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { buildingComponents, buildingStates } from './buildings';
import { explorerComponents } from './explorers';
import { guideComponents, guideStates } from './guide';
import { habitatComponents, habitatStates } from './habitat';
import { homeComponents, homeStates } from './home';
import { mergeComponents, mergeStates } from './merge';
import { messageComponents, messageStates } from './messages';
import { moneyBarComponents, moneyBarStates } from './moneyBar';
import { moreListComponents, moreListStates } from './moreList';
import { navigatorComponents, navigatorStates } from './navigator';
import { nestComponents, nestStates } from './nest';
import { noticeComponents, noticeStates } from './notices';
import { parkLevelStates } from './parkLevel';
import { rewardComponents, rewardStates } from './rewards';
import { ruleComponents } from './rules';
import { settingComponents, settingStates } from './settings';
import { shopComponents, shopStates } from './shop';
import { vornDetailComponents, vornDetailStates } from './vornDetails';

/** The dialogs of the park, and those that every feature uses. */
export const dialogComponents: ComponentDef[] = [
  ...moneyBarComponents,
  ...homeComponents,
  ...messageComponents,
  ...habitatComponents,
  ...buildingComponents,
  ...mergeComponents,
  ...ruleComponents,
  ...rewardComponents,
  ...nestComponents,
  ...navigatorComponents,
  ...moreListComponents,
  ...noticeComponents,
  ...vornDetailComponents,
  ...settingComponents,
  ...shopComponents,
  ...guideComponents,
  ...explorerComponents,
];

/** A typical state of each, by its name. */
export const dialogStates: ScreenStates = {
  ...moneyBarStates,
  ...homeStates,
  ...messageStates,
  ...habitatStates,
  ...buildingStates,
  ...mergeStates,
  ...rewardStates,
  ...nestStates,
  ...navigatorStates,
  ...moreListStates,
  ...noticeStates,
  ...vornDetailStates,
  ...settingStates,
  ...shopStates,
  ...guideStates,
  ...parkLevelStates,
};
