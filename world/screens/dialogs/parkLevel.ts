import type { ComponentDef, PackageDef, TrackDef } from '../../format/screen';
import { grow, image, middle, ribbonLine, screenHeight, screenWidth, title, track } from '../pieces/index';
import type { ScreenStates } from '../states';

const pops = (child: string, at: number): TrackDef[] => grow(child, [at, 0.5, 'backOut'], [at + 0.35, 1]);

/** The park has risen a level. Goes by itself after two seconds. */
const risen: ComponentDef = {
  name: 'ParkLevelDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    image('rays', { x: -20, y: 190, width: 760, height: 760 }, { name: 'light', pivot: [0.5, 0.5], follow: middle }),
    image(
      'level_rosette',
      { x: 210, y: 420, width: 300, height: 300 },
      { name: 'badge', pivot: [0.5, 0.5], follow: middle },
    ),
    title(
      '1',
      { x: 260, y: 470, width: 200, height: 170 },
      { name: 'n4', face: 'number', size: 130, colour: '#4A2A38', outline: undefined, fit: 'shrink', follow: middle },
    ),
    image('ribbon', { x: 100, y: 690, width: 520, height: 116 }, { follow: middle }),
    title('公园升级啦', { x: 190, y: 696, width: 340, height: 96 }, { size: 46, outline: ribbonLine, follow: middle }),
    ...[
      [196, 440, 56],
      [486, 470, 44],
      [176, 620, 38],
      [506, 610, 52],
    ].map(([x, y, size], i) =>
      image('sparkle', { x, y, width: size, height: size }, { name: `sparkle${i}`, pivot: [0.5, 0.5], follow: middle }),
    ),
  ],
  transitions: [
    {
      name: 'shine',
      auto: { times: 1 },
      tracks: [
        track('light', 'rotation', [0, 0, 'linear'], [3, 60]),
        ...pops('badge', 0),
        ...[0, 1, 2, 3].flatMap((i) => pops(`sparkle${i}`, 0.2 + i * 0.12)),
      ],
    },
  ],
};

/** A package of its own: it comes when the first target is claimed. */
export const parkLevel: PackageDef = { name: 'ParkLevel', path: 'UI/GameUI/ParkLevel', components: [risen] };

export const parkLevelStates: ScreenStates = { ParkLevelDlg: { n4: '12' } };
