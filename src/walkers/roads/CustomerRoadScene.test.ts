/*
 * Plays the developer flag by hand and checks which road segments are in the scene while it is on,
 * after the road changes, and once it is off again.
 */
import { afterEach, expect, it } from 'vitest';
import { developerFlagSlot } from '../../foundation/developerFlags';
import { makeScene, pass } from '../../scene/fixture';
import { CustomerRoad } from './CustomerRoad';
import { CustomerRoadScene } from './CustomerRoadScene';

afterEach(() => developerFlagSlot.fill(null));

it('draws the road as it is, while developers want to see it', () => {
  let setFlag: (name: string, value: unknown) => void = () => {};
  developerFlagSlot.fill({
    onChange: (caller, listener) => {
      // Keeps the component's listener, so that the test can raise the flag itself.
      setFlag = listener.bind(caller);
    },
  });
  const road = new CustomerRoad(0);
  for (const x of [0, 100, 200]) road.addNode(x, 50);
  const node = makeScene().root.createChild();
  node.activeSelf = false;
  node.addComponent(CustomerRoadScene, road);
  const placesDrawn = () => {
    pass(0.3);
    return Array.from({ length: node.numOfChildren }, (_, i) => node.getChildAt(i)!.x).sort((a, b) => a - b);
  };
  expect(placesDrawn()).toEqual([]);
  setFlag('road.show', true);
  // Three nodes make two segments, each placed at its left node: 0 and 100.
  expect(placesDrawn()).toEqual([0, 100]);
  road.removeNode(1, 2);
  road.addNode(60, 80);
  // One segment is left, from 0 to 60.
  expect(placesDrawn()).toEqual([0]);
  setFlag('road.show', false);
  expect(placesDrawn()).toEqual([]);
});
