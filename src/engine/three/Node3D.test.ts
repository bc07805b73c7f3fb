/*
 * Checks how nodes of a 3D tree place themselves, whom they belong to and when they end. The first
 * two tests share a parent that is moved, doubled and turned, so that local and world values
 * differ. Within a test the steps build on each other: each writes to the same nodes that the one
 * before has changed.
 */
import { Matrix4, Quaternion, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { stage } from '../tree/Stage';
import { effectTree } from './effectTree';
import { Node3D } from './Node3D';
import { Scene3D } from './Scene3D';

/**
 * Rounds to thousandths, since turns leave tiny errors. Adding 0 makes -0 into 0, which `toEqual`
 * tells apart.
 */
const values = (vector: Vector3) => vector.toArray().map((value) => Math.round(value * 1000) / 1000 + 0);

/** A node within one that is moved, stretched and turned by a quarter. */
function nested(): Node3D {
  const parent = new Node3D('parent');
  parent.transform.localPosition = new Vector3(100, 0, 0);
  parent.transform.localScale = new Vector3(2, 2, 2);
  parent.transform.localEuler = new Vector3(0, 0, 90);
  return parent.addChild(new Node3D('child'));
}

it('agrees with itself in both spaces', () => {
  const { transform } = nested();
  // Doubled to 20, turned from x to y, then moved by 100: (100, 20, 0).
  transform.localPosition = new Vector3(10, 0, 0);
  expect(values(transform.position)).toEqual([100, 20, 0]);
  transform.position = new Vector3(100, 0, 6);
  expect(values(transform.localPosition)).toEqual([0, 0, 3]);
  transform.euler = new Vector3(0, 0, 30);
  expect(values(transform.localEuler)).toEqual([0, 0, -60]);
  transform.localEuler = new Vector3(0, 0, 10);
  expect(values(transform.euler)).toEqual([0, 0, 100]);
  // The offset of 2 along y, turned back and halved, is 1 along x; a world scale of 1 needs 0.5
  // within the doubled parent.
  transform.worldMatrix = new Matrix4().makeTranslation(100, 2, 0);
  expect(values(transform.localPosition)).toEqual([1, 0, 0]);
  expect(values(transform.localScale)).toEqual([0.5, 0.5, 0.5]);
  transform.localMatrix = new Matrix4();
  expect(values(transform.position)).toEqual([100, 0, 0]);
});

it('keeps the very object that it is given, and lets go of the one before', () => {
  const { transform } = nested();
  const given = { position: new Vector3(1, 2, 3), localPosition: new Vector3(4, 5, 6), rotation: new Quaternion() };
  for (const [key, value] of Object.entries(given)) {
    const old = transform[key as 'position'];
    transform[key as 'position'] = value as Vector3;
    expect(transform[key as 'position']).toBe(value);
    // Spoils the replaced object: a node that still read it would show 99.
    old.set(99, 99, 99);
  }
  expect(values(transform.localPosition)).toEqual([4, 5, 6]);
});

it('gives the height of an effect the factor of the z axis', () => {
  const file = {
    name: '',
    density: 1,
    frames: {},
    root: { name: 'top', children: [{ name: 'spark', position: [10, 10, 0] }] },
  };
  const scaled = new Node3D();
  const spark = scaled.addChild(effectTree({ file: file as never, texture: null }).clone()).children[0];
  scaled.transform.localScale = new Vector3(2, 1, 3);
  // The y of 10 is tripled by the z factor, not kept by the y factor of 1.
  expect(values(spark.transform.position)).toEqual([20, 30, 0]);
  scaled.transform.localScale = new Vector3(2, 2, 2);
  expect(values(spark.transform.position)).toEqual([20, 20, 0]);
});

it('belongs to one parent and to the scene at the top, until it ends with all below it', () => {
  const scene = stage.addChild(new Scene3D());
  const [one, two] = [scene.root.addChild(new Node3D()), scene.root.addChild(new Node3D())];
  const child = one.addChild(new Node3D());
  two.addChild(child);
  expect([one.children.length, child.scene]).toEqual([0, scene]);
  // With `false` the nodes leave the scene undestroyed, so `two` can be added again.
  scene.clearContent(false);
  expect([child.scene, two.destroyed]).toEqual([null, false]);
  scene.root.addChild(two);
  scene.destroy();
  expect([two.destroyed, child.destroyed, stage.contains(scene)]).toEqual([true, true, false]);
});
