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

/** Two banks of clouds, each twice, so that code can let them drift without end. */
export const cloudBanks: ComponentDef = {
  name: 'clouds',
  width: 720,
  height: 240,
  opaque: false,
  overflow: 'clip',
  children: [
    bank('move2-1', 0, 0, 'cloud_bank_far'),
    bank('move2-2', 720, 0, 'cloud_bank_far'),
    bank('move3-1', 0, 36, 'cloud_bank_near'),
    bank('move3-2', -720, 36, 'cloud_bank_near'),
  ],
};
