/*
 * Checks the language table through `ttt`, as the program's texts use it.
 */
import { expect, it } from 'vitest';
import { languageSlot, ttt } from '../../foundation/text';
import { Lan } from './Lan';

it('translates before the values come in, and leaves unknown texts as they are', () => {
  languageSlot.fill(Lan);
  expect(ttt('等级{0}', 3)).toBe('等级3');
  // Of two rows with one key the later wins, and an empty value counts as no translation.
  Lan.setLanPackage([
    { key: '等级{0}', value: 'Lv. {0}' },
    { key: '等级{0}', value: 'Level {0}' },
    { key: '确定', value: '' },
  ]);
  expect([ttt('等级{0}', 3), ttt('确定'), ttt('constructor')]).toEqual(['Level 3', '确定', 'constructor']);
  Lan.setLanPackage(null);
  expect(ttt('等级{0}', 3)).toBe('等级3');
  languageSlot.fill(null);
});
