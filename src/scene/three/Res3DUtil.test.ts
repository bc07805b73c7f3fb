/*
 * Checks the two promises of `Res3DUtil` that callers lean on: pooled values change owner without
 * ever having two, and a tree walk stops at the first answer.
 */
import { expect, it } from 'vitest';
import { Node3D } from '../../engine/three/Node3D';
import { Res3DUtil } from './Res3DUtil';
import { Vec3Pool } from './valuePools';

it('gives the value that a transform held until then to the next who needs one', () => {
  const { transform } = new Node3D();
  const [first, second] = [Vec3Pool.fetch(1, 2, 3), Vec3Pool.fetch(4)];
  Res3DUtil.setLocalPosition(transform, first);
  Res3DUtil.setLocalPosition(transform, second);
  expect([transform.localPosition, Vec3Pool.fetchWild()]).toEqual([second, first]);
  // The same object again stays with the transform.
  Res3DUtil.setLocalPosition(transform, transform.localPosition);
  // Had the pool taken it back, the next user would overwrite the transform's position.
  expect(Vec3Pool.fetchWild()).not.toBe(second);
  expect(second.toArray()).toEqual([4, 0, 0]);
});

it('walks a tree from the top down until it has found something', () => {
  const root = new Node3D('a');
  const b = root.addChild(new Node3D('b'));
  b.addChild(new Node3D('c'));
  root.addChild(new Node3D('d'));
  const seen: string[] = [];
  const walk = (end: string, rootInclude?: boolean) => {
    const visit = ({ name }: Node3D) => {
      seen.push(name);
      // Zero is falsy but still an answer, so the walk must stop on it.
      return name === end ? 0 : null;
    };
    return Res3DUtil.traverseChilds(root, visit, rootInclude);
  };
  // The first walk stops at c and never sees d. The second skips only the root and finds nothing,
  // which adds b, c and d.
  expect([walk('c'), walk('-', false)]).toEqual([0, null]);
  expect(seen.join('')).toBe('abcbcd');
  expect([Res3DUtil.findNode('b', root), Res3DUtil.findNode(null, root)]).toEqual([b, null]);
});
