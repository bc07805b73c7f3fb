import fc from 'fast-check';
import { describe, expect, it, vi } from 'vitest';
import { GComponent } from '../kit/GComponent';
import { GObject } from '../kit/GObject';
import { drawnOf, makeScene, orderOf, Witness } from './fixture';
import { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';

function makeRow(...names: string[]) {
  const row = makeScene().root.createChild('row');
  const nodes = names.map((name) => row.createChild(name));
  return { row, nodes };
}

describe('the order of children', () => {
  it.each([
    ['a', 2, 'b a c d'],
    ['d', 1, 'a d b c'],
    ['a', 1, 'a b c d'],
    ['b', 7, 'a c d b'],
    ['b', -1, 'a c d b'],
    ['d', 9, 'a b c d'],
  ])('has %s right before what stood at %i: %s', (name, index, expected) => {
    const { row, nodes } = makeRow('a', 'b', 'c', 'd');
    expect(row.setChildIndex(nodes.find((node) => node.name === name)!, index)).toBe(true);
    expect([orderOf(row), drawnOf(row)]).toEqual([expected, expected]);
  });

  it('is the drawn order, whatever comes, goes, hides and moves', () => {
    const names = ['a', 'b', 'c', 'd', 'e', 'f'];
    const step = fc.record({
      name: fc.constantFrom(...names),
      what: fc.constantFrom('put', 'put', 'put', 'leave', 'hide'),
      index: fc.integer({ min: -1, max: 7 }),
    });
    fc.assert(
      fc.property(fc.array(step, { maxLength: 40 }), (steps) => {
        const { row, nodes } = makeRow(...names);
        let model = [...names];
        for (const { name, what, index } of steps) {
          const node = nodes[names.indexOf(name)];
          if (what === 'hide') node.activeSelf = !node.activeSelf;
          if (what === 'leave') {
            node.removeSelf();
            model = model.filter((one) => one !== name);
          }
          if (what === 'put') {
            if (node.parent) row.setChildIndex(node, index);
            else row.addChild(node, index);
            if (!model.includes(name)) model.push(name);
            const next = model[index];
            if (next !== name) {
              model = model.filter((one) => one !== name);
              model.splice(next === undefined ? model.length : model.indexOf(next), 0, name);
            }
          }
          expect([orderOf(row), drawnOf(row)]).toEqual([model.join(' '), model.join(' ')]);
        }
      }),
    );
  });

  it('refuses children where none can be shown', () => {
    const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
    const leaf = makeScene().root.createChild(new GObject());
    const refused = leaf.createChild('child');
    expect([refused.parent, leaf.wrapChild('any')]).toEqual([null, null]);
    expect(complaint.mock.calls).toEqual([['addChild error: a leaf node'], ['wrapChild error: a leaf node']]);
    complaint.mockRestore();
  });
});

describe('activity', () => {
  it('ends under the old parent and begins under the new one, once each, with the node in its place', () => {
    const { root } = makeScene();
    const [left, right] = [root.createChild('left'), root.createChild('right')];
    const node = left.createChild('node');
    const log: string[] = [];
    node.addComponent(Witness, log);
    node.createChild('below').addComponent(Witness, log, 'below-');
    log.length = 0;
    right.addChild(node, 0, true);
    expect(log).toEqual(['off@left', 'below-off@node', 'on@right', 'below-on@node']);
  });

  it('follows the own switch, the parents and the object that was hidden before', () => {
    const { row, nodes } = makeRow('a');
    const hidden = new GComponent();
    hidden.visible = false;
    const node = nodes[0].createChild(hidden);
    const log: string[] = [];
    node.addComponent(Witness, log);
    row.activeSelf = false;
    node.activeSelf = true;
    expect([hidden.visible, node.active, log]).toEqual([true, false, ['init@a']]);
    row.activeSelf = true;
    expect([node.active, log.at(-1)]).toEqual([true, 'on@a']);
    row.removeSelf();
    expect([row.activeSelf, node.activeSelf, node.active, log.at(-1)]).toEqual([true, true, false, 'off@a']);
  });

  it('comes back with the parents, whether an object was hidden or shown past its node', () => {
    const { row, nodes } = makeRow('hidden', 'shown', 'off');
    const [hidden, shown, off] = nodes;
    shown.activeSelf = off.activeSelf = false;
    hidden.sprite.visible = false;
    shown.sprite.visible = true;
    row.activeSelf = false;
    row.activeSelf = true;
    expect(nodes.map(({ active }) => active)).toEqual([true, true, false]);
    expect(hidden.sprite.visible).toBe(false);
  });
});

describe('places', () => {
  it('are measured from the root through moved, scaled, turned and anchored parents', () => {
    const scene = makeScene();
    scene.camera.setPosition(500, 40);
    const outer = scene.root.createChild();
    outer.setLocalPosition(100, 50);
    outer.setLocalScale(2, 0.5);
    const anchored = outer.createChild();
    anchored.setSize(200, 100);
    anchored.sprite.setPivot(0.5, 1, true);
    const node = anchored.createChild();
    node.x = 340;
    node.y = 120;
    expect([node.x, node.y].map(Math.round)).toEqual([340, 120]);
    anchored.localRotation = 30;
    node.setPosition(340, 120);
    expect([node.x, node.y].map(Math.round)).toEqual([340, 120]);
    scene.root.addChild(node, null, true);
    expect([node.localX, node.localY].map(Math.round)).toEqual([340, 120]);
  });

  it('tell which coordinates were written, and nothing when nothing changes', () => {
    const [node] = makeRow('a').nodes;
    const calls: boolean[][] = [];
    const note = (...flags: boolean[]) => calls.push(flags);
    node.addPosChangeCallback(note, null);
    node.addPosChangeCallback(note, null);
    node.localX = 5;
    node.localY = 5;
    node.setLocalPosition(5, 6);
    node.setPosition(5, 6);
    node.localX = 5;
    expect(calls).toEqual([
      [true, false],
      [false, true],
      [true, true],
    ]);
  });

  it('cover their left and top edge only', () => {
    const [node] = makeRow('a').nodes;
    node.setLocalPosition(10, 20);
    node.setSize(30, 40);
    const hits = [
      [10, 20],
      [39, 59],
      [40, 30],
      [20, 60],
      [9, 30],
    ].map(([x, y]) => node.ptInLocalRect(x, y));
    expect(hits).toEqual([true, true, false, false, false]);
  });
});

describe('bubbles', () => {
  const { This, Ancestor, All } = SceneNode.BubbleType;

  it.each([
    ['both, the sender first', All, [false, false], false, 'own parent'],
    ['nobody after one who took it', All, [undefined, false], true, 'own'],
    ['the sender alone', This, [false, true], false, 'own'],
    ['the direct parent alone', Ancestor, [true, 0], true, 'parent'],
  ])('reach %s', (_, type, [own, parent], taken, expected) => {
    const log: string[] = [];
    const grandparent = makeScene().root.createChild();
    const node = grandparent.createChild().createChild();
    const hear =
      (name: string, answer: unknown) =>
      (...values: unknown[]) => {
        log.push(name);
        expect(values).toEqual([1, 2]);
        return answer;
      };
    node.onBubble('it', hear('own', own));
    node.parent!.onBubble('it', hear('parent', parent));
    grandparent.onBubble('it', hear('grandparent', true));
    expect(node.bubble('it', type, [1, 2])).toBe(taken);
    expect(log.join(' ')).toBe(expected);
  });
});

describe('the end of a node', () => {
  it('is told while everything still hangs together, and frees all below, top down', () => {
    const { row, nodes } = makeRow('a');
    const log: string[] = [];
    nodes[0].addComponent(Witness, log);
    row.addComponent(Witness, log, 'row-');
    log.length = 0;
    const { sprite } = row;
    row.on(SceneNode.Event.Destroy, null, (node: SceneNode) => {
      log.push(`destroy ${node.active} ${node.parent === node.scene.root} ${node.numOfChildren}`);
      expect(node.getComponent(Witness)).not.toBeNull();
    });
    row.dispose();
    row.dispose();
    expect(log).toEqual(['row-off@root', 'off@row', 'destroy false true 1', 'row-end@root', 'end@-']);
    expect(sprite.disposed).toBe(true);
  });

  it('leaves nothing behind for the next life', () => {
    const { row } = makeRow();
    const heard = vi.fn();
    row.on('any', null, heard);
    row.onBubble('any', heard);
    row.addPosChangeCallback(heard, null);
    row.dispose();
    const reused = makeScene().root;
    expect(reused === row).toBe(true);
    reused.event('any');
    reused.bubble('any');
    reused.localX = 3;
    expect(heard).not.toHaveBeenCalled();
  });

  it('takes along what was wrapped on it, even when the wrapping nodes went first', () => {
    const { row } = makeRow();
    const [tree, bush, guest] = ['tree', 'bush', 'guest'].map((name) => Object.assign(new GComponent(), { name }));
    row.container!.addChild(tree);
    row.container!.addChild(bush);
    row.wrapChild('tree')!.dispose();
    row.wrapChild('bush');
    row.wrapChild(guest);
    expect([tree.disposed, tree.parent]).toEqual([false, null]);
    row.dispose();
    expect([tree.disposed, bush.disposed, guest.disposed]).toEqual([true, true, false]);
  });
});

describe('components', () => {
  it('live from init to their end, awake only when both switches are on', () => {
    const { row, nodes } = makeRow('a');
    const log: string[] = [];
    row.activeSelf = false;
    const witness = nodes[0].addComponent(Witness, log);
    witness.enabled = false;
    row.activeSelf = true;
    witness.enabled = true;
    witness.enabled = true;
    expect(witness.dispose()).toBeNull();
    witness.dispose();
    expect(log).toEqual(['init@a', 'on@a', 'off@a', 'end@a'].map((line) => line.replace('@a', '@row')));
    expect([witness.isDisposed, nodes[0].getComponent(Witness)]).toEqual([true, null]);
  });

  it('are numbered and found during their own beginning, and visited depth first', () => {
    class Pair extends SceneNodeComponent {
      second: SceneNodeComponent | null = null;
      override onInit(): void {
        expect(this.getComponent(Pair)).toBe(this);
        this.second = this.addComponent(SceneNodeComponent);
      }
    }
    const { row, nodes } = makeRow('a', 'b');
    const pair = nodes[0].addComponent(Pair);
    const below = nodes[0].createChild().addComponent(SceneNodeComponent);
    const last = nodes[1].addComponent(SceneNodeComponent);
    expect([pair.second!.globalID, below.globalID].map((id) => id - pair.globalID)).toEqual([1, 2]);
    const seen: SceneNodeComponent[] = [];
    expect(row.traverseAllComponents((one) => seen.push(one), null, true)).toBe(true);
    expect(seen).toEqual([pair, pair.second, below, last]);
    expect(row.traverseAllComponents((one) => one !== below, null, true)).toBe(false);
  });
});
