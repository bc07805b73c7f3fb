import { heights } from '../../art/scenery/backdrop';
import { cornerSize } from '../../art/scenery/foreground';
import { farTop, type Ground, grounds, nearTop } from '../../art/scenery/index';
import { fenceSize, type PropName, propFoot, props } from '../../art/scenery/props';
import type { ChildDef, ComponentDef, ImageChild } from '../../format/screen';
import type { Area } from '../../names';
import { component, type More } from '../pieces/index';

const pageSize = { width: 720, height: 1600 };

/** A place that only its name, position and size matter of. */
export const place = (name: string, x = 0, y = 0, width = 1, height = 1): ChildDef => ({
  type: 'graph',
  shape: 'none',
  name,
  x,
  y,
  width,
  height,
  touchable: false,
});

/** A picture of a certain size on the page. */
const shown = (
  picture: string,
  x: number,
  y: number,
  width: number,
  height: number,
  more: More<ImageChild> = {},
): ImageChild => ({
  type: 'image',
  picture,
  x,
  y,
  width,
  height,
  touchable: false,
  ...more,
});

interface Way {
  scale?: number;
  flip?: boolean;
  name?: string;
}

/** A prop with its foot, or the middle of what hangs or lies, at x, y. */
export function prop(kind: PropName, x: number, y: number, { scale = 1, flip, name }: Way = {}): ImageChild {
  const { width, height, ...about } = props[kind];
  const drop = 'middle' in about ? height / 2 : height - propFoot;
  return shown(`prop_${kind}`, x - (width * scale) / 2, y - drop * scale, width * scale, height * scale, {
    name,
    flip: flip ? 'x' : undefined,
  });
}

/** Between the creatures and the road. */
export const frontFence = (area: Area) =>
  shown(`fence_${area}`, 0, 1246 - fenceSize.height, fenceSize.width, fenceSize.height);

/** Clouds wander by themselves when they are called so. */
export const clouds = (first: readonly [x: number, y: number], second: readonly [x: number, y: number]): ChildDef[] => [
  prop('cloud', ...first, { name: 'cloud_1' }),
  prop('cloud_long', ...second, { name: 'cloud_2', scale: 0.8 }),
  // Higher up, for tall phones.
  { ...prop('cloud', 110 + ((first[0] * 1.3) % 500), 196, { scale: 0.8 }), alpha: 0.7 },
  { ...prop('cloud_long', 160 + ((first[0] * 1.7) % 400), 290, { scale: 1.5 }), alpha: 0.85 },
];

/** Neighbours have different ones. */
const leavesName = (ground: Ground, mirrored = false) => `Leaves_${ground}_${mirrored ? 2 : 1}`;

/** What grows in the lower corners of a page, nearer than the road. */
export const leavesComponents = (Object.keys(grounds) as Ground[]).flatMap((ground) =>
  [false, true].map((mirrored): ComponentDef => {
    const { width, height, over, ground: foot } = cornerSize;
    const [left, right] = grounds[ground].map((area) => `corner_${area}_${mirrored ? 2 : 1}`);
    // The right one is smaller, or the two would look like one in a mirror.
    const small = 0.8;
    return {
      name: leavesName(ground, mirrored),
      width: pageSize.width,
      height,
      opaque: false,
      children: [
        shown(left, -over, 0, width, height),
        shown(right, pageSize.width - (width - over) * small, foot * (1 - small), width * small, height * small, {
          flip: 'x',
        }),
      ],
    };
  }),
);

export interface PageParts {
  name: string;
  ground: Ground;
  /** Behind the rocks on the horizon. */
  sky: ChildDef[];
  /** Flat on the ground, or farther than anyone walks. */
  behind: ChildDef[];
  /** Sorted among those who walk, by their feet. */
  among: ChildDef[];
  /** Before everyone who lives on the page; visitors walk before it. */
  front: ChildDef[];
  /** Looks from the other side: pages of one area still meet, and no two neighbours have the same horizon. */
  mirrored?: boolean;
  /** The park ends here: its land goes on to this side, for those who pull the view too far. */
  end?: 'left' | 'right';
  transitions?: ComponentDef['transitions'];
}

/** A page of the park, back to front. It stands on the screen's lower edge: its top is sky for tall phones. */
export function parkPage({
  name,
  ground,
  mirrored,
  sky,
  behind,
  among,
  front,
  end,
  transitions,
}: PageParts): ComponentDef {
  const starts = end ? [0, end === 'left' ? -pageSize.width : pageSize.width] : [0];
  const layer = (kind: 'sky' | 'far' | 'near', y: number, height: number) =>
    starts.map((x) => shown(`${kind}_${ground}`, x, y, pageSize.width, height, { flip: mirrored ? 'x' : undefined }));
  return {
    name,
    ...pageSize,
    children: [
      ...layer('near', nearTop, pageSize.height - nearTop),
      ...layer('sky', heights.sky, heights.horizon - heights.sky),
      ...sky,
      ...layer('far', farTop, nearTop + 4 - farTop),
      ...behind,
      // The park lifts them out, before those who walk on the road.
      component(leavesName(ground, mirrored), {
        name: 'leaves',
        x: 0,
        y: heights.earth - cornerSize.ground,
        touchable: false,
      }),
      place('sys_split_z0'),
      ...among,
      place('sys_split_z1'),
      ...front,
    ],
    transitions,
  };
}
