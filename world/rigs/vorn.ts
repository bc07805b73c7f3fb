import { anatomyOf } from '../art/creatures/anatomy';
import { glintsOf } from '../art/creatures/clothes';
import { speciesOf } from '../art/creatures/species';
import { vornDoll } from '../art/creatures/vorn';
import { tone } from '../art/draw/colour';
import { type BoneMove, type Doll, dollBox, drawShape } from '../art/draw/doll';
import { n1, type Pt } from '../art/draw/shapes';
import type { Picture } from '../format/picture';
import type { ActionDef, RigSource, RigTrack } from '../format/rig';
import type { Growth } from '../names';
import { rigOf } from './figure';
import { action, keep, move, type Step, show, swing } from './motion';

/** What the motions need to know of a creature. */
interface Build {
  size: number;
  legs: readonly string[];
  /** Legs that step together with the near front leg, or with the only near one. */
  leading: readonly string[];
  arms: readonly string[];
  flipper: boolean;
  wings: boolean;
  legHeight: number;
  /** How far the body sinks until it lies on the ground. */
  drop: number;
  /** Turns of the neck that bring the head down to the ground: to eat, in a faint, asleep. */
  graze: number;
  /** How far the body sinks on its legs to eat, where the neck alone doesn't reach down. */
  kneel: number;
  faint: number;
  rest: number;
  /** Turn that keeps the tail out of the ground when the body lies on it. */
  tailUp: number;
  /** What it may wear has these bones. */
  clothes: ReadonlySet<string>;
  /** Places of the glint, seen from the first one. */
  glints: readonly Pt[];
}

/** How low a part of the figure reaches in a pose. */
function depth(doll: Doll, slot: string, bones: Record<string, BoneMove>): number {
  const slots = doll.slots.filter((one) => one.name === slot);
  const box = dollBox({ ...doll, slots }, { bones });
  return box.y + box.height;
}

/** The smallest turn, up to `most`, at which a condition holds. */
function turnUntil(most: number, reached: (turn: number) => boolean): number {
  for (let turn = 0; turn < most; turn += 1) if (reached(turn)) return turn;
  return most;
}

/** The turn of the neck that brings the head down to the ground. The head turns along with it, by `headTurn` of it. */
const neckDown = (doll: Doll, drop: number, most: number, headTurn: number) =>
  turnUntil(most, (turn) => {
    const bones = { body: { y: drop }, neck: { rotation: turn }, head: { rotation: turn * headTurn } };
    return depth(doll, 'head', bones) > 1;
  });

/** The head bows with the neck, but its face never turns under it. */
const nod = (neck: number) => Math.min(neck * 0.38, 54 - neck);

/** As little as possible of the way down, so that the mouth reaches what lies on the ground. */
function meal(doll: Doll, drop: number): Pick<Build, 'graze' | 'kneel'> {
  const reaches = (kneel: number, turn: number) => {
    const bones = { body: { y: kneel }, neck: { rotation: turn }, head: { rotation: nod(turn) } };
    return depth(doll, 'head', bones) > 1;
  };
  const kneel = turnUntil(drop * 0.85, (down) => reaches(down, 50));
  // Only the longest necks turn further.
  return { kneel, graze: turnUntil(78, (turn) => reaches(kneel, turn)) };
}

function buildOf(id: number, growth: Growth, doll: Doll): Build {
  const anatomy = anatomyOf(speciesOf(id), growth);
  const { size, bodyY, body, species, legs } = anatomy;
  const legHeight = (legs[0]?.height ?? 0) * size;
  const belly = (bodyY + Math.max(...body.map(([, y]) => y))) * size;
  const drop = Math.max(0, -belly - 2);
  const names = doll.bones.map((bone) => bone.name);
  const headSize = size * anatomy.headScale;
  const [[firstX, firstY]] = glintsOf(anatomy);
  return {
    size,
    legs: names.filter((name) => name.startsWith('leg')),
    leading: species.stance === 'biped' ? ['legHind'] : ['legFront', 'legFarHind'],
    arms: names.filter((name) => name.startsWith('arm')),
    flipper: species.stance === 'flipper',
    wings: species.arm?.kind === 'wing',
    legHeight,
    drop,
    ...meal(doll, drop),
    faint: neckDown(doll, drop, 30, 0.27),
    rest: neckDown(doll, drop, 84, -0.7),
    tailUp: turnUntil(90, (turn) => depth(doll, 'tail', { body: { y: drop }, tail: { rotation: turn } }) < 2),
    clothes: new Set(names.filter((name) => /^(cape|worn|hat|glint)$/.test(name))),
    glints: glintsOf(anatomy).map(([x, y]): Pt => [(x - firstX) * headSize, (y - firstY) * headSize]),
  };
}

/** Folds the legs and lets the body sink with them. */
function sink({ legs, legHeight }: Build, steps: readonly Step[]): RigTrack[] {
  const folded = steps.map(([at, drop, ease]): Step => [at, 1 - drop / legHeight, ease]);
  const lowered = ['body', ...legs].map((bone) => move(bone, 'y', steps));
  return legHeight ? [...lowered, ...legs.map((leg) => move(leg, 'scaleY', folded))] : [];
}

function idle({ size }: Build): ActionDef {
  const breath = 2.4;
  const seconds = breath * 2;
  return action('idle', seconds, [
    swing('body', 'y', 1 * size, seconds, { times: 2, middle: -1 * size }),
    swing('neck', 'rotation', 2, seconds, { times: 2 }),
    swing('head', 'rotation', -2.4, seconds, { times: 2, late: 0.2 / breath }),
    swing('tail', 'rotation', 6, seconds, { times: 2, late: 0.1 }),
    show('eyes', [0, 'open'], [3.1, 'closed'], [3.22, 'open']),
  ]);
}

function walk({ size, legs, leading, arms, flipper }: Build): ActionDef {
  const seconds = 0.8;
  const reach = flipper ? 16 : 22;
  const steps = legs.flatMap((leg) => {
    const first = leading.includes(leg);
    const lift: Step[] = first
      ? [
          [0.2, 0],
          [0.4, -4 * size],
          [0.6, 0],
        ]
      : [
          [0, -4 * size],
          [0.2, 0],
          [0.6, 0],
          [0.8, -4 * size],
        ];
    return [swing(leg, 'rotation', first ? reach : -reach, seconds), move(leg, 'y', lift)];
  });
  return action('walk', seconds, [
    ...steps,
    ...arms.map((arm) => swing(arm, 'rotation', 7, seconds, { late: 0.25 })),
    swing('body', 'y', 1.5 * size, seconds, { times: 2, middle: -1.5 * size }),
    swing('body', 'rotation', flipper ? 3 : 1, seconds),
    swing('neck', 'rotation', 2.5, seconds, { times: 2, late: 0.15 }),
    swing('head', 'rotation', -2.5, seconds, { times: 2, late: 0.3 }),
    swing('tail', 'rotation', 8, seconds),
  ]);
}

function cheer({ size, legs, legHeight, arms, wings }: Build): ActionDef {
  const seconds = 0.9;
  /** Squats, rears up, stays a moment, comes down. */
  const rear = (value: number): Step[] => [
    [0.14, 0, 'backOut'],
    [0.36, value],
    [0.6, value],
    [seconds, 0],
  ];
  const rise = Math.min(1, (40 * size) / (legHeight || 1));
  const turnOf = (leg: string) => ({ legFront: -42, legFarFront: -28 })[leg] ?? 5;
  return action('cheer', seconds, [
    move('root', 'scaleY', [
      [0, 1],
      [0.14, 0.94],
      [0.3, 1.03],
      [0.6, 1],
      [0.82, 0.97],
      [seconds, 1],
    ]),
    move('root', 'y', [
      [0.14, 0, 'quadOut'],
      [0.34, -9 * size, 'quadIn'],
      [0.54, 0],
    ]),
    move('body', 'rotation', rear(-13)),
    move('neck', 'rotation', rear(-10)),
    move('head', 'rotation', rear(-10)),
    move('tail', 'rotation', rear(-14)),
    ...legs.map((leg) => move(leg, 'rotation', rear(turnOf(leg) * rise))),
    ...arms.map((arm) => move(arm, 'rotation', rear(wings ? 46 : -62))),
    show('eyes', [0, 'open'], [0.14, 'happy'], [0.8, 'open']),
    show('mouth', [0, 'closed'], [0.14, 'open'], [0.7, 'closed']),
  ]);
}

function eat(build: Build): ActionDef {
  const { graze, kneel, tailUp, drop } = build;
  const tail = kneel ? (tailUp * kneel) / drop : -6;
  const seconds = 1.6;
  const nods: Step[] = [0.4, 0.7, 1.0].flatMap((at): Step[] => [
    [at, 1],
    [at + 0.15, 0],
  ]);
  const down = (value: number, bite = 0): Step[] => [
    [0, 0],
    ...nods.map(([at, up]): Step => [at, value - bite * (1 - up)]),
    [seconds, 0],
  ];
  return action('eat', seconds, [
    ...sink(build, [
      [0, 0],
      [0.4, kneel],
      [1.15, kneel],
      [seconds, 0],
    ]),
    move('neck', 'rotation', down(graze)),
    move('head', 'rotation', down(nod(graze), 5)),
    move('tail', 'rotation', [
      [0, 0],
      [0.5, tail],
      [1.1, tail],
      [seconds, 0],
    ]),
    show(
      'mouth',
      [0, 'closed'],
      [0.3, 'open'],
      [0.55, 'closed'],
      [0.7, 'open'],
      [0.85, 'closed'],
      [1, 'open'],
      [1.15, 'closed'],
    ),
    show('eyes', [0, 'open'], [0.5, 'happy'], [1.3, 'open']),
  ]);
}

function attack({ size, legs, leading, arms }: Build): ActionDef {
  const seconds = 0.5;
  const lunge = (back: number, forth: number): Step[] => [
    [0, 0],
    [0.1, back, 'quadIn'],
    [0.22, forth],
    [0.28, forth],
    [seconds, 0],
  ];
  return action('attack', seconds, [
    move('root', 'x', lunge(-14 * size, 30 * size)),
    move('body', 'rotation', lunge(-4, 9)),
    move('neck', 'rotation', lunge(-8, 12)),
    move('head', 'rotation', lunge(-6, 8)),
    move('tail', 'rotation', lunge(8, -16)),
    ...legs.map((leg) => move(leg, 'rotation', lunge(-6, leading.includes(leg) ? 18 : -13))),
    ...arms.map((arm) => move(arm, 'rotation', lunge(-10, 40))),
    show('eyes', [0, 'angry']),
    show('mouth', [0, 'closed'], [0.1, 'open'], [0.34, 'closed']),
  ]);
}

function hit({ size }: Build): ActionDef {
  const seconds = 0.3;
  const blow = (value: number): Step[] => [
    [0.05, 0, 'quadOut'],
    [0.12, value],
    [0.16, value],
    [seconds, 0],
  ];
  return action('hit', seconds, [
    move('root', 'x', blow(-10 * size)),
    move('body', 'rotation', blow(-9)),
    move('neck', 'rotation', blow(-16)),
    move('head', 'rotation', blow(-14)),
    move('tail', 'rotation', blow(18)),
    show('eyes', [0, 'shut']),
    show('flash', [0, 'on'], [0.06, null]),
  ]);
}

function dead(build: Build): ActionDef {
  const seconds = 0.9;
  const fall = (value: number): Step[] => [
    [0, 0, 'quadIn'],
    [0.36, value],
  ];
  return action('dead', seconds, [
    ...sink(build, fall(Math.min(build.drop, build.legHeight * 0.62))),
    move('body', 'rotation', fall(4)),
    move('neck', 'rotation', fall(build.faint)),
    move('head', 'rotation', fall(build.faint * 0.27)),
    move('tail', 'rotation', fall(build.tailUp)),
    show('eyes', [0, 'shut'], [0.2, 'dizzy']),
  ]);
}

/** Held up by the player: everything dangles. */
function caught({ size, legs, leading, arms }: Build): ActionDef {
  const seconds = 0.6;
  return action('catch', seconds, [
    ...legs.flatMap((leg) => [
      swing(leg, 'rotation', 10, seconds, { late: leading.includes(leg) ? 0 : 0.5, middle: 4 }),
      keep(leg, 'y', 2 * size),
      keep(leg, 'scaleY', 1.1),
    ]),
    ...arms.map((arm) => swing(arm, 'rotation', 10, seconds, { middle: -24 })),
    swing('body', 'rotation', 2, seconds, { middle: -5 }),
    swing('neck', 'rotation', 2, seconds, { late: 0.2, middle: -3 }),
    swing('tail', 'rotation', 12, seconds, { middle: -8 }),
    show('mouth', [0, 'open']),
    show('eyes', [0, 'happy']),
  ]);
}

/** Looks up, and down to the other side. */
function look({ size }: Build): ActionDef {
  const seconds = 2.4;
  const turn = (up: number, down: number): Step[] => [
    [0, 0],
    [0.35, up],
    [1, up],
    [1.4, down],
    [2, down],
    [seconds, 0],
  ];
  return action('look', seconds, [
    move('body', 'rotation', turn(-2, 1.5)),
    move('neck', 'rotation', turn(-9, 10)),
    move('head', 'rotation', turn(-9, 7)),
    swing('tail', 'rotation', 7, seconds, { times: 2 }),
    swing('body', 'y', 1 * size, seconds, { middle: -1 * size }),
    show('eyes', [0, 'open'], [1.1, 'closed'], [1.24, 'open']),
  ]);
}

/** Who would have to turn its neck that far to lay down its head sleeps upright, bowed over itself. */
const longWayDown = 60;

const sleeping = (build: Build) => ({
  drop: build.drop,
  breadth: 1.018,
  ...(build.rest > longWayDown ? { neck: -30, head: 58 } : { neck: build.rest - 1, head: -build.rest * 0.7 }),
  tail: build.tailUp + 1.5,
  arms: 2 * build.size,
});

/** From standing to sleeping, or back. */
function settle(build: Build, name: 'lie' | 'rise'): ActionDef {
  const seconds = name === 'lie' ? 0.9 : 0.7;
  const pose = sleeping(build);
  const way = (value: number, rest = 0): Step[] => [
    [0, name === 'lie' ? rest : value],
    [seconds, name === 'lie' ? value : rest],
  ];
  return action(name, seconds, [
    ...sink(build, way(pose.drop)),
    move('body', 'scaleY', way(pose.breadth, 1)),
    move('neck', 'rotation', way(pose.neck)),
    move('head', 'rotation', way(pose.head)),
    move('tail', 'rotation', way(pose.tail)),
    ...build.arms.map((arm) => move(arm, 'y', way(pose.arms))),
    name === 'lie' ? show('eyes', [0, 'open'], [0.5, 'closed']) : show('eyes', [0, 'closed'], [0.3, 'open']),
  ]);
}

function sleep(build: Build): ActionDef {
  const seconds = 3.2;
  const pose = sleeping(build);
  return action('sleep', seconds, [
    ...sink(build, [[0, pose.drop]]),
    swing('body', 'scaleY', 0.018, seconds, { middle: pose.breadth }),
    swing('neck', 'rotation', 1, seconds, { middle: pose.neck }),
    keep('head', 'rotation', pose.head),
    swing('tail', 'rotation', 1.5, seconds, { middle: pose.tail }),
    ...build.arms.map((arm) => keep(arm, 'y', pose.arms)),
    show('eyes', [0, 'closed']),
  ]);
}

const lie = (build: Build) => settle(build, 'lie');
const rise = (build: Build) => settle(build, 'rise');

/** When what is put on has come down, and its new owner jumps for joy. First one sees for a moment how it has grown. */
const moments = { worn: 0.84, hat: 1.26, joy: 1.5, seconds: 2.6 };

/** What it has earned falls onto it out of the air: first round the neck, then on the head. */
function adorn({ size, clothes, legs, legHeight }: Build): ActionDef {
  const { worn, hat, joy, seconds } = moments;
  const falls = (bone: string, from: number, at: number): RigTrack[] => [
    move(bone, 'y', [
      [at - 0.26, from * size, 'quadIn'],
      [at, 0, 'quadOut'],
      [at + 0.09, -9 * size, 'quadIn'],
      [at + 0.18, 0],
    ]),
    ...(['scaleX', 'scaleY'] as const).map((prop) =>
      move(bone, prop, [
        [0, 0, 'hold'],
        [at - 0.26, 1.6, 'quadIn'],
        [at, 1],
      ]),
    ),
  ];
  /** Looks up to what is coming, ducks under it, bows to see it (there a crown lands), and rears up. */
  const follows = (up: number, duck: number, reared: number): Step[] => [
    [worn - 0.5, 0, 'quadOut'],
    [worn - 0.24, up],
    [worn, up * 0.8, 'quadOut'],
    [worn + 0.08, duck],
    [worn + 0.18, up * 0.5],
    [hat, up * 0.5],
    [hat + 0.08, duck * 1.2],
    [joy, 0, 'backOut'],
    [joy + 0.24, reared],
    [joy + 0.76, reared],
    [seconds, 0],
  ];
  const gives = (low: number, high: number): Step[] => [
    [worn, 1, 'quadOut'],
    [worn + 0.08, low],
    [worn + 0.2, 1],
    [hat, 1, 'quadOut'],
    [hat + 0.08, low],
    [hat + 0.2, 1],
    [joy, low],
    [joy + 0.16, high],
    [joy + 0.44, 1],
    [joy + 0.54, low],
    [joy + 0.7, 1],
  ];
  const rise = Math.min(1, (40 * size) / (legHeight || 1));
  const paws = legs.filter((leg) => leg === 'legFront' || leg === 'legFarFront');
  return action('adorn', seconds, [
    ...falls('worn', -190, worn),
    ...(clothes.has('hat') ? falls('hat', -180, hat) : []),
    move('root', 'scaleY', gives(0.9, 1.05)),
    move('root', 'scaleX', gives(1.05, 0.97)),
    move('root', 'y', [
      [joy + 0.02, 0, 'quadOut'],
      [joy + 0.24, -28 * size, 'quadIn'],
      [joy + 0.46, 0],
    ]),
    move('body', 'rotation', follows(-2, 1, -12)),
    move('neck', 'rotation', follows(-10, 7, -9)),
    move('head', 'rotation', follows(-14, 8, -8)),
    swing('tail', 'rotation', 12, seconds, { times: 4 }),
    ...paws.map((leg) =>
      move(leg, 'rotation', [
        [joy, 0, 'backOut'],
        [joy + 0.24, -40 * rise],
        [joy + 0.76, -40 * rise],
        [seconds, 0],
      ]),
    ),
    show('eyes', [0, 'open'], [worn, 'shut'], [worn + 0.14, 'open'], [hat, 'happy']),
    show(
      'mouth',
      [0, 'closed'],
      [worn - 0.4, 'open'],
      [worn, 'closed'],
      [hat + 0.14, 'open'],
      [seconds - 0.2, 'closed'],
    ),
  ]);
}

/** A cape streams in whatever wind there is, and settles with its owner. */
function capeTracks({ wings }: Build, { name, seconds }: ActionDef): RigTrack[] {
  // Below wings it hangs down: there it must not get into the ground.
  const sunk = wings ? 34 : -13;
  const turn = (...steps: Step[]) => [move('cape', 'rotation', steps)];
  switch (name) {
    case 'adorn': {
      // It is thrown open as soon as its clasp has closed.
      const { worn, joy } = moments;
      const open: Step[] = [
        [0, 0, 'hold'],
        [worn, 0.2, 'backOut'],
        [worn + 0.3, 1],
      ];
      const flies: Step[] = [
        [worn, -50, 'backOut'],
        [worn + 0.34, 0],
        [joy, 0, 'backOut'],
        [joy + 0.26, 20],
        [joy + 0.76, 10],
        [seconds, 0],
      ];
      return [move('cape', 'scaleX', open), ...turn(...flies)];
    }
    case 'lie':
      return turn([0, 0], [seconds, sunk]);
    case 'rise':
      return turn([0, sunk], [seconds, 0]);
    case 'dead':
      return turn([0, 0, 'quadIn'], [0.5, sunk]);
    case 'sleep':
      return [keep('cape', 'rotation', sunk)];
    case 'eat':
      return wings ? turn([0, 0], [0.4, sunk], [1.15, sunk], [seconds, 0]) : [];
    case 'cheer':
      return turn([0.14, 0, 'backOut'], [0.4, 20], [0.62, 14], [seconds, 0]);
    case 'walk':
      return [swing('cape', 'rotation', 5, seconds, { middle: 2 })];
    default:
      return [swing('cape', 'rotation', 3, seconds, { times: Math.max(1, Math.round(seconds / 1.6)) })];
  }
}

/** How large the glint is, step by step. */
const twinkle = [0.3, 0.7, 1, 0.8, 1, 0.6, 0.2];

/** It shows at one place of the crown after the other, in steps: so still figures needn't be posed more often for it. */
function glintTracks({ glints }: Build, { seconds }: ActionDef): RigTrack[] {
  const times = Math.floor(seconds / 1.2);
  if (!times) return [keep('glint', 'scaleX', 0), keep('glint', 'scaleY', 0)];
  const starts = Array.from({ length: times }, (_, i) => (i * seconds) / times);
  const sizes = starts.flatMap((start): Step[] => [
    [start, 0, 'hold'],
    ...twinkle.map((size, i): Step => [start + 0.2 + i * 0.09, size, 'hold']),
    [start + 0.2 + twinkle.length * 0.09, 0, 'hold'],
  ]);
  const places = (axis: 0 | 1): Step[] => [
    ...starts.map((start, i): Step => [start, glints[i % glints.length][axis], 'hold']),
    [seconds, 0],
  ];
  return [
    move('glint', 'x', places(0)),
    move('glint', 'y', places(1)),
    move('glint', 'scaleX', sizes),
    move('glint', 'scaleY', sizes),
  ];
}

const motions = [idle, walk, look, cheer, eat, attack, hit, dead, caught, lie, sleep, rise];

const actionsOf = (build: Build): ActionDef[] =>
  [...motions, ...(build.clothes.size ? [adorn] : [])].map((make) => {
    const own = make(build);
    const cape = build.clothes.has('cape') ? capeTracks(build, own) : [];
    const glint = build.clothes.has('glint') ? glintTracks(build, own) : [];
    return { ...own, tracks: [...own.tracks, ...cape, ...glint] };
  });

/** Drawn that much smaller: it only shows for a moment. */
const flashScale = 3;

/** A white shape of the whole figure, for the first moment of a blow. */
function addFlash(rig: RigSource, doll: Doll): RigSource {
  const box = dollBox(doll);
  const frame = `${rig.name}/flash`;
  const flash: Picture = {
    name: frame,
    width: Math.ceil(box.width / flashScale),
    height: Math.ceil(box.height / flashScale),
    draw: () =>
      `<g transform="scale(${n1(10 / flashScale) / 10}) translate(${n1(-box.x)} ${n1(-box.y)})">${drawShape(doll, tone.white)}</g>`,
  };
  const skins = { on: { frame, x: box.x, y: box.y, scale: flashScale } };
  return {
    ...rig,
    slots: [...rig.slots, { name: 'flash', bone: 'root', skin: null, skins }],
    pictures: [...rig.pictures, flash],
  };
}

/** One creature with everything it can do. All growths of a species share an atlas. */
export function makeVorn(species: number, growth: Growth): RigSource {
  const doll = vornDoll(speciesOf(species), growth);
  const build = buildOf(species, growth, doll);
  const rig = rigOf(`vorn_${species}_${growth}`, `vorn_${species}`, doll, actionsOf(build));
  return addFlash(rig, doll);
}
