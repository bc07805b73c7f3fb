import type { ComponentDef, LoaderChild } from '../../format/screen';
import { ui } from '../../names';

const bank = (name: string, x: number, y: number, picture: string): LoaderChild => ({
  type: 'loader',
  name,
  url: ui(picture),
  fit: 'stretch',
  x,
  y,
  width: 720,
  height: 200,
  touchable: false,
});

/** They end above the sign of the uppermost level. */
const [far, near] = [-60, -24];

/** Two banks of clouds, each twice, so that code can let them drift without end. */
export const cloudBanks: ComponentDef = {
  name: 'clouds',
  width: 720,
  height: 240,
  opaque: false,
  overflow: 'clip',
  children: [
    bank('move2-1', 0, far, 'cloud_bank_far'),
    bank('move2-2', 720, far, 'cloud_bank_far'),
    bank('move3-1', 0, near, 'cloud_bank_near'),
    bank('move3-2', -720, near, 'cloud_bank_near'),
  ],
};
