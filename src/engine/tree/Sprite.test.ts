import * as fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { Matrix } from '../pixi';
import { Sprite } from './Sprite';
import { Stage } from './Stage';

const number = (most: number) => fc.integer({ min: -most, max: most });
const scale = fc.constantFrom(-2, -1, 0.5, 1, 3);
const place = fc.record({ x: number(500), y: number(500), scaleX: scale, scaleY: scale, rotation: number(720) });
const pivots = fc.record({ pivotX: number(300), pivotY: number(300) });

/** The same place as a plain product of matrices. */
function matrixOf(node: Sprite): Matrix {
  return new Matrix()
    .translate(-node.pivotX, -node.pivotY)
    .scale(node.scaleX, node.scaleY)
    .rotate((node.rotation * Math.PI) / 180)
    .translate(node.x, node.y);
}

describe('Sprite', () => {
  it('converts points as matrices do, there and back, whatever the chain above it', () => {
    fc.assert(
      fc.property(
        fc.array(fc.tuple(place, pivots), { minLength: 1, maxLength: 5 }),
        number(400),
        number(400),
        (chain, x, y) => {
          let node: Sprite = new Stage();
          const matrix = new Matrix();
          for (const [where, pivot] of chain) {
            node = node.addChild(Object.assign(new Sprite(), where, pivot));
            matrix.append(matrixOf(node));
          }
          const expected = matrix.apply({ x, y });
          const found = node.localToGlobal(x, y);
          expect(found.x).toBeCloseTo(expected.x, 5);
          expect(found.y).toBeCloseTo(expected.y, 5);
          expect(node.globalToLocal(found.x, found.y, found)).toBe(found);
          expect(found.x).toBeCloseTo(x, 5);
          expect(found.y).toBeCloseTo(y, 5);
          // What pixi draws stands in the same place.
          node.view.updateLocalTransform();
          expect(node.view.localTransform.apply({ x, y }).x).toBeCloseTo(matrixOf(node).apply({ x, y }).x, 5);
        },
      ),
    );
  });

  it('reads back exactly what was written, also beyond what can be drawn', () => {
    const written = { x: 0.1 + 0.2, y: 1 / 3, rotation: 47.3, alpha: 1.2, pivotX: 1 / 7, scaleY: -0.7 };
    const sprite = Object.assign(new Sprite(), written);
    expect(sprite).toMatchObject(written);
    expect(sprite.view.alpha).toBe(1);
  });
});
