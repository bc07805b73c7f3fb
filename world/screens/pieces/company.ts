import {
  type Company,
  companies,
  companyEdge,
  companySize,
  handsEdge,
  handsSize,
  lidsOf,
  sleeps,
} from '../../art/people/company';
import type { ChildDef, ComponentDef, FollowDef, TransitionDef } from '../../format/screen';
import { component } from './component';
import { sway, track } from './motion';

const componentOf = (who: Company) => `Company_${who}`;

/** From behind the edge. */
const rises: TransitionDef = {
  name: 'rise',
  auto: { times: 1 },
  tracks: [track('head', 'y', [0, companyEdge, 'hold'], [0.2, companyEdge, 'backOut'], [0.55, 0])],
};
const breathes: TransitionDef = {
  name: 'breathe',
  auto: { times: -1, delay: 0.6 },
  tracks: [sway('head', 'y', [0, 5, 0], 3.6)],
};
/** Seconds at which the eyes close. */
const closed = [2.6, 5.9, 6.2];
const blinks: TransitionDef = {
  name: 'blink',
  auto: { times: -1 },
  tracks: [
    track(
      'lids',
      'visible',
      [0, false],
      ...closed.flatMap((at) => [[at, true] as const, [at + 0.12, false] as const]),
      [7.4, false],
    ),
  ],
};

function companion(who: Company): ComponentDef {
  const picture = `company_${who}`;
  return {
    name: componentOf(who),
    ...companySize,
    opaque: false,
    children: [
      { type: 'image', name: 'head', picture, x: 0, y: 0, ...companySize },
      ...(sleeps(who)
        ? []
        : [{ type: 'image', name: 'lids', picture: `${picture}_lids`, ...lidsOf(who), visible: false } as const]),
    ],
    transitions: [rises, sleeps(who) ? breathes : blinks],
  };
}

export const companyComponents = companies.map(companion);

/** An edge over which somebody looks; who is turned looks to the left. */
export interface Perch {
  x: number;
  y: number;
  turned?: boolean;
}

/** The head belongs behind the edge, the hands before it. */
export function company(
  who: Company,
  { x, y, turned }: Perch,
  follow?: FollowDef[],
): Record<'head' | 'hands', ChildDef> {
  const side = turned ? -1 : 1;
  return {
    head: component(componentOf(who), {
      x: x - (side * companySize.width) / 2,
      y: y - companyEdge,
      scale: [side, 1],
      touchable: false,
      follow,
    }),
    hands: {
      type: 'image',
      picture: `company_${who}_hands`,
      x: x - handsSize.width / 2,
      y: y - handsEdge,
      ...handsSize,
      touchable: false,
      follow,
    },
  };
}
