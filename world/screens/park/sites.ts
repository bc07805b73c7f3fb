import { siteSize } from '../../art/buildings/signs';
import type { ChildDef, ComponentDef } from '../../format/screen';
import type { Area } from '../../names';
import { component, image, title, touchArea } from '../pieces/index';
import { clouds, frontFence, parkPage, prop } from './land';

const board: ComponentDef = {
  name: 'SiteBoard',
  ...siteSize,
  opaque: false,
  children: [
    image('site_board', { x: 0, y: 0, ...siteSize }, { touchable: false }),
    title('施工中', { x: 40, y: 10, width: 220, height: 64 }, { size: 42, outline: '#7A4330', touchable: false }),
    touchArea('', { x: 0, y: 0, ...siteSize }),
  ],
};

const standing = (picture: string, x: number, y: number, width: number, height: number) =>
  image(picture, { x: x - width / 2, y: y - height + 9, width, height }, { touchable: false });

/** The last page: what comes next is still under its cloth. */
function site(name: string, area: Area, behind: ChildDef[], front: ChildDef): ComponentDef {
  return parkPage({
    name,
    ground: area,
    sky: clouds([200, 500], [540, 590]),
    behind: [...behind, frontFence(area)],
    among: [
      standing('site_cloth', 360, 1016, 376, 262),
      standing('site_tools', 590, 1070, 190, 118),
      standing('site_barrow', 112, 1140, 190, 128),
      standing('site_cone', 210, 1176, 52, 62),
      standing('site_cone', 520, 1176, 52, 62),
      component('SiteBoard', { name: 'shigongzhong', x: 210, y: 1042, ...siteSize }),
    ],
    front: [front],
    end: 'right',
  });
}

export const siteComponents: ComponentDef[] = [
  board,
  site(
    'ConstructionPage',
    'meadow',
    [prop('tree_round', 80, 890, { scale: 1.1 }), prop('tree_gold', 640, 884)],
    prop('bush', 660, 1230),
  ),
  site(
    'DesertConstructionPage',
    'desert',
    [prop('palm', 102, 890), prop('cactus', 640, 888)],
    prop('bush_dry', 660, 1230),
  ),
  site(
    'SnowConstructionPage',
    'snow',
    [prop('fir', 80, 896, { scale: 1.3 }), prop('fir', 640, 884, { scale: 1.1 })],
    prop('bush_snow', 660, 1230),
  ),
];
