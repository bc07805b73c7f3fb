import type { Picture } from '../../format/picture';
import { at } from '../draw/svg';
import { rays } from '../interface/marks';
import { stage } from '../interface/stages';
import { basket, hookMark, hull, jetty, lid, prong, sign, sinker } from './gear';
import { bubble, cave, homewards, sea, seaSize, shore, shoreSize, swell, waves } from './sea';

export const fishingPictures: Picture[] = [
  { name: 'fish_sea', ...seaSize, density: 0.75, large: true, draw: sea },
  { name: 'fish_shore', ...shoreSize, density: 1, draw: shore },
  { name: 'fish_waves', width: seaSize.width + swell * 2, height: 40, density: 1, draw: () => waves('#7FD3D8', 40) },
  { name: 'fish_hull', width: 236, height: 92, draw: () => at(hull(), 118, 62) },
  { name: 'fish_prong', width: 40, height: 60, draw: () => at(prong(), 6, 6) },
  { name: 'fish_sinker', width: 32, height: 34, draw: () => at(sinker(), 16, 17) },
  { name: 'fish_hook', width: 44, height: 56, draw: () => at(hookMark(), 24, 32) },
  { name: 'fish_jetty', width: 160, height: 120, goesOn: true, draw: () => at(jetty(), 10, 16) },
  { name: 'fish_box', width: 112, height: 70, draw: () => at(basket(), 56, 63) },
  { name: 'fish_lid', width: 120, height: 30, draw: () => at(lid(), 60, 15) },
  { name: 'fish_sign', width: 330, height: 100, density: 1, goesOn: true, draw: () => sign(330, 100) },
  { name: 'fish_shine', width: 150, height: 150, density: 0.7, draw: () => rays(150, '#FFF0A8', '#FFF8DA') },
  { name: 'fish_cave', width: 604, height: 380, density: 1, draw: () => cave(604, 380) },
  { ...stage('stage_homewards', 474, homewards), density: 1 },
  { name: 'fish_bubble', width: 190, height: 190, draw: () => bubble(190) },
];
