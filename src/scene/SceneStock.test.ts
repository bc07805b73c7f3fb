import { beforeEach, describe, expect, it } from 'vitest';
import { makeScene, orderOf } from './fixture';
import type { SceneNode } from './SceneNode';
import { SceneScion } from './SceneScion';
import { SceneStock } from './SceneStock';
import { ZOrder } from './ZOrder';
import { ZOrderLayout } from './ZOrderLayout';

let layer: SceneNode;
let gate: SceneNode;
let stock: SceneStock;

/** A gate from x 100 to 200 that sorts what stands in it, and a layer of visitors. */
beforeEach(() => {
  const { root } = makeScene();
  gate = root.createChild('gate');
  gate.setLocalPosition(100, 50);
  gate.addComponent(ZOrderLayout);
  layer = root.createChild('layer');
  layer.addComponent(ZOrderLayout);
  stock = gate.addComponent(SceneStock, layer, ({ node }) => node.x >= 100 && node.x < 200);
});

function visitor(name: string, x: number, y = 0): SceneNode {
  const node = layer.createChild(name);
  node.setPosition(x, y);
  node.addComponent(ZOrder);
  node.addComponent(SceneScion);
  return node;
}

const places = () => [orderOf(gate), orderOf(layer)];

describe('a stock', () => {
  it('takes wanderers in and hands them back where they stand, and both sides sort them', () => {
    const [a, b, c] = [visitor('a', 0, 30), visitor('b', 150, 20), visitor('c', 0, 10)];
    expect(places()).toEqual(['b', 'c a']);
    a.setPosition(120, 25);
    c.x = 199;
    expect([places(), a.x, a.y, a.localX, a.localY]).toEqual([['c b a', ''], 120, 25, 20, -25]);
    b.setPosition(300, 5);
    c.localX += 1;
    expect([places(), b.x, b.y]).toEqual([['a', 'b c'], 300, 5]);
  });

  it('gives everybody back when it sleeps or its node ends, and takes them again when it wakes', () => {
    const node = visitor('a', 150);
    gate.activeSelf = false;
    expect([places(), node.active]).toEqual([['', 'a'], true]);
    gate.activeSelf = true;
    expect(places()).toEqual(['a', '']);
    gate.dispose();
    expect([orderOf(layer), node.active, node.x]).toEqual(['a', true, 150]);
  });

  it('leaves hidden what was hidden past its node', () => {
    const node = visitor('a', 0);
    node.sprite.visible = false;
    node.x = 150;
    expect([places()[0], node.sprite.visible, node.activeSelf]).toEqual(['a', false, true]);
    node.x = 0;
    expect([places()[1], node.sprite.visible]).toEqual(['a', false]);
    node.x = 150;
    stock.enabled = false;
    expect([places()[1], node.sprite.visible]).toEqual(['a', false]);
  });

  it('leaves a wanderer where it is when there is no layer any more', () => {
    const node = visitor('a', 150);
    layer.dispose();
    node.x = 500;
    expect([node.parent, node.x]).toEqual([gate, 500]);
    stock.dispose();
    expect(node.parent).toBe(gate);
  });
});
