import type { ComponentChild, ComponentDef } from '../../format/screen';
import { component, on, popup, tabs } from '../pieces/index';
import type { ScreenStates } from '../states';
import { dailyComponents, dailyState } from './daily';
import { missionRow } from './row';
import { parkTargets, parkTargetsState } from './targets';

const panel = (name: string, of: string, page: string): ComponentChild =>
  component(of, { name, x: 26, y: 34, width: 604, height: 800, pages: on('toggle', page) });

const dialog = popup({
  name: 'MissionDlg',
  title: '任务',
  company: 'guide',
  height: 878,
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['left', 'right'] }],
  children: [
    ...tabs('toggle', [
      { name: 'leftToggle', words: '公园', page: 'left' },
      { name: 'rightToggle', words: '每日', page: 'right' },
    ]),
    panel('ParkMissionCom', 'ParkTargets', 'left'),
    panel('DailyMissionCom', 'DailyMissions', 'right'),
  ],
});

export const missionsComponents: ComponentDef[] = [missionRow, parkTargets, ...dailyComponents, dialog];

export const missionsStates: ScreenStates = { MissionDlg: { ...parkTargetsState, ...dailyState } };
