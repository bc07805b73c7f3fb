import { isNull } from '../../foundation/values';

/**
 * Whether storing the value would change nothing. Plain values of different kinds compare as numbers; a record or a list
 * always counts as a change.
 */
export function isUnchanged(stored: unknown, value: unknown): boolean {
  if (isNull(stored) || isNull(value)) return isNull(stored) && isNull(value);
  if (typeof stored === 'object' || typeof value === 'object') return false;
  return typeof stored === typeof value ? stored === value : Number(stored) === Number(value);
}
