/*
 * Checks that the children of a layer stay in ascending depth, both in the node tree and in what
 * is drawn. The layer gets its layout before its creatures, so the layout hears each of them
 * arrive. Fixed cases pin single moves, a depth of its own and a layout that was off for a while;
 * a random run then compares the layer with a plain list after every step.
 */
import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { drawnOf, makeScene, orderOf } from './fixture';
import type { SceneNode } from './SceneNode';
import { ZOrder } from './ZOrder';
import { ZOrderLayout } from './ZOrderLayout';

/** A layer with creatures whose feet stand at these heights; their nodes are 4 high. */
function makeLayer(feet: Record<string, number>) {
  const layer = makeScene().root.createChild('layer');
  const layout = layer.addComponent(ZOrderLayout);
  const nodes: Record<string, SceneNode> = {};
  for (const [name, z] of Object.entries(feet)) {
    const node = layer.createChild(name);
    // Height and place are set before the order is added, so it announces itself with its final
    // depth: feet at 10 mean localY 6, and 6 + 4 = 10.
    node.height = 4;
    node.localY = z - 4;
    node.addComponent(ZOrder);
    nodes[name] = node;
  }
  return { layer, layout, nodes, order: (name: string) => nodes[name].getComponent(ZOrder)! };
}

describe('depth', () => {
  // A neighbour is passed only when its depth is strictly greater or smaller, so b at 30 stays
  // before c, and b at 10 stays behind a.
  it.each([
    ['rising above the last', 35, 'a c b'],
    ['falling below the first', 5, 'b a c'],
    ['reaching the next', 30, 'a b c'],
    ['reaching the one before', 10, 'a b c'],
  ])('%s', (_, z, expected) => {
    const { layer, nodes } = makeLayer({ a: 10, b: 20, c: 30 });
    nodes.b.localY = z - 4;
    expect([orderOf(layer), drawnOf(layer)]).toEqual([expected, expected]);
  });

  it('of its own holds until the order sleeps or gives it up', () => {
    const { layer, nodes, order } = makeLayer({ a: 10, b: 20, c: 30 });
    order('a').z = 99;
    expect(orderOf(layer)).toBe('b c a');
    order('a').z = null;
    expect(orderOf(layer)).toBe('a b c');
    order('a').z = 99;
    // Falling asleep disables the order, which drops the 99; a wakes with its feet at 10 and goes
    // first again.
    nodes.a.activeSelf = false;
    nodes.a.activeSelf = true;
    expect([order('a').z, orderOf(layer)]).toEqual([10, 'a b c']);
  });

  it('counts anew when a layout wakes: the gone are forgotten, the new are taken in, the moved are sorted', () => {
    const { layer, layout, nodes } = makeLayer({ a: 10, b: 20, c: 30, d: 40 });
    layout.enabled = false;
    nodes.a.dispose();
    nodes.b.removeSelf();
    nodes.d.localY = 0;
    const late = layer.createChild('late');
    late.localY = 7;
    late.addComponent(ZOrder);
    layout.enabled = true;
    expect([orderOf(layer), drawnOf(layer)]).toEqual(['d late c', 'd late c']);
    // Feet at 1 + 4 = 5 put c between d, at 4, and late, which starts at 7.
    nodes.c.localY = 1;
    expect(orderOf(layer)).toBe('d c late');
  });

  it('sorts like a naive list, whoever comes, goes, moves and sleeps among things that have no depth', () => {
    const names = ['a', 'b', 'c', 'd', 'e', 'f', 'g'];
    // Only nine depths for seven names, so that ties are frequent.
    const step = fc.record({
      name: fc.constantFrom(...names),
      what: fc.constantFrom('move', 'move', 'move', 'own', 'sleep', 'leave'),
      z: fc.integer({ min: 0, max: 8 }),
    });
    fc.assert(
      fc.property(fc.array(step, { maxLength: 50 }), (steps) => {
        const { layer, nodes, order } = makeLayer(Object.fromEntries(names.map((name) => [name, 4])));
        layer.createChild('stone', undefined, 3);
        let model = names.map((name) => ({ name, z: 4 }));
        const sortIn = (name: string, z: number) => {
          const old = model.findIndex((one) => one.name === name);
          const from = old < 0 ? model.length : old;
          model = model.filter((one) => one.name !== name);
          // A newcomer starts at the end, a known one where it stood, so among equals it stays on
          // the side it came from.
          let at = from;
          while (at > 0 && model[at - 1].z > z) at -= 1;
          if (at === from) while (at < model.length && model[at].z < z) at += 1;
          model.splice(at, 0, { name, z });
        };
        for (const { name, what, z } of steps) {
          const node = nodes[name];
          if (what === 'move') node.localY = z - 4;
          if (what === 'own') order(name).z = z;
          if (what === 'sleep') node.activeSelf = !node.activeSelf;
          if (what === 'leave') {
            if (node.parent) node.removeSelf();
            else layer.addChild(node);
          }
          const isThere = node.active;
          // The depth is read from the order, not taken from the step, because sleep wipes a depth
          // of its own.
          if (isThere) sortIn(name, order(name).z);
          else model = model.filter((one) => one.name !== name);
          const seen = orderOf(layer).split(' ');
          expect(drawnOf(layer).split(' ')).toEqual(seen);
          // The stone and the sleepers are still children but not in the model, so they are left
          // out here.
          expect(seen.filter((one) => model.some((other) => other.name === one))).toEqual(model.map((one) => one.name));
        }
      }),
    );
  });
});
