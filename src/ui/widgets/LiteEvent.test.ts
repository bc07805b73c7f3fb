/*
 * A trigger walks a copy of the handlers: the second `twice` still hears "a" after `once` took
 * both off, and nobody hears "b".
 */
import { expect, it } from 'vitest';
import { LiteEvent } from './LiteEvent';

it('calls whoever was there when it began', () => {
  const event = new LiteEvent<string>();
  const heard: string[] = [];
  const twice = (data: string) => void heard.push(data);
  const once = () => {
    event.off(twice);
    event.off(once);
  };
  event.on(twice);
  event.on(once);
  event.on(twice);
  event.trigger('a');
  event.trigger('b');
  expect(heard).toEqual(['a', 'a']);
});
