import { engine } from '../src/engine/Engine';
import { Container, Sprite as PixiSprite, Texture } from '../src/engine/pixi';
import { Sprite } from '../src/engine/tree/Sprite';

const groups = 100;
const picturesInGroup = 29;
const frames = 4;
/** Many short rounds: a machine with other work to do disturbs a few of them, and the median not at all. */
export const rounds = 200;

/** 3000 nodes: groups that hold pictures, as cells and dialogs do. */
function makeTree<T>(make: (picture: boolean) => T, add: (parent: T, child: T) => void): { root: T; nodes: T[] } {
  const root = make(false);
  const nodes: T[] = [];
  for (let i = 0; i < groups; i += 1) {
    const group = make(false);
    add(root, group);
    nodes.push(group);
    for (let j = 0; j < picturesInGroup; j += 1) {
      const picture = make(true);
      add(group, picture);
      nodes.push(picture);
    }
  }
  return { root, nodes };
}

const picture = () => {
  const sprite = new PixiSprite(Texture.WHITE);
  sprite.scale.set(20);
  return sprite;
};
const ours = makeTree<Sprite>(
  (shown) => new Sprite(shown ? picture() : undefined),
  (parent, child) => parent.addChild(child),
);
const bare = makeTree<Container>(
  (shown) => (shown ? picture() : new Container()),
  (parent, child) => parent.addChild(child),
);

// Two functions with one text: a single one would have to know both kinds of node, and be slower for it.
function moveOurs(nodes: Sprite[], frame: number): void {
  for (let i = 0; i < nodes.length; i += 1) {
    nodes[i].x = (i * 7 + frame) % 720;
    nodes[i].y = (i * 3 + frame) % 1280;
    nodes[i].rotation = frame + i;
  }
}

function moveBare(nodes: Container[], frame: number): void {
  for (let i = 0; i < nodes.length; i += 1) {
    nodes[i].x = (i * 7 + frame) % 720;
    nodes[i].y = (i * 3 + frame) % 1280;
    nodes[i].rotation = frame + i;
  }
}

function timeOf(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

/** Script time of a frame in which every node moves and is drawn: the game's own nodes against bare pixi containers. */
export async function measure(): Promise<Record<string, number>> {
  if (!engine.renderer) await engine.start({ canvas: document.querySelector('canvas'), running: false });
  const draw = (root: Container) => engine.renderer?.render(root);
  let own = 0;
  let plain = 0;
  const drawOurs = (frame: number) => {
    moveOurs(ours.nodes, frame);
    draw(ours.root.view);
  };
  const drawBare = (frame: number) => {
    moveBare(bare.nodes, frame);
    draw(bare.root);
  };
  // Whoever draws second may have to wait for the first one's picture, so they take turns.
  for (let frame = 0; frame < frames; frame += 2) {
    own += timeOf(() => drawOurs(frame));
    plain += timeOf(() => drawBare(frame));
    plain += timeOf(() => drawBare(frame + 1));
    own += timeOf(() => drawOurs(frame + 1));
  }
  return { 'ms a frame': own / frames, 'ms with bare containers': plain / frames, 'times as long': own / plain };
}
