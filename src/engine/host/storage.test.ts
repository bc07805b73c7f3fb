import { expect, it } from 'vitest';
import { DeviceStore, type TextStore } from './storage';

function fakeStore(room: number): TextStore & { texts: Map<string, string> } {
  const texts = new Map<string, string>();
  return {
    texts,
    getItem: (key) => texts.get(key) ?? null,
    setItem(key, text) {
      if (text.length > room) throw new Error('full');
      texts.set(key, text);
    },
    removeItem: (key) => void texts.delete(key),
    clear: () => texts.clear(),
  };
}

it('reads back what a full store refused, until something that fits takes its place', () => {
  const backing = fakeStore(4);
  const store = new DeviceStore(() => backing);
  expect(store.write('coins', '12')).toBe(true);
  expect(store.write('coins', '123456')).toBe(false);
  expect(store.read('coins')).toBe('123456');
  expect(store.write('coins', '7')).toBe(true);
  expect([store.read('coins'), backing.texts.get('coins')]).toEqual(['7', '7']);
  store.write('coins', '123456');
  store.remove('coins');
  expect(store.read('coins')).toBeNull();
});

it('tells an empty text from none, with and without a store', () => {
  for (const backing of [fakeStore(9), null]) {
    const store = new DeviceStore(() => backing);
    store.write('name', '');
    expect([store.read('name'), store.read('other')]).toEqual(['', null]);
    store.clear();
    expect(store.read('name')).toBeNull();
  }
});

it('forgets what a store refuses to remove', () => {
  const backing = fakeStore(4);
  const store = new DeviceStore(() => backing);
  store.write('coins', '12');
  backing.removeItem = () => {
    throw new Error('locked');
  };
  store.remove('coins');
  expect(store.read('coins')).toBeNull();
});

it('answers for a store that breaks at every touch', () => {
  const broken = () => {
    throw new Error('blocked');
  };
  const store = new DeviceStore<string>(() => ({
    getItem: broken,
    setItem: broken,
    removeItem: broken,
    clear: broken,
  }));
  expect(store.read('a')).toBeNull();
  expect(store.write('a', 'x')).toBe(false);
  expect(store.read('a')).toBe('x');
  store.remove('a');
  store.clear();
  expect(store.read('a')).toBeNull();
});
