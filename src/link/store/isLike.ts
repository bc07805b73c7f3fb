import { isNull, toType } from '../../foundation/values';

/**
 * Whether a stored value is there, and of the kind that its reader expects: saved data come from outside. A number may be
 * written as text.
 */
export function isLike(value: unknown, usual: unknown): boolean {
  if (isNull(value) || isNull(usual)) return !isNull(value);
  if (typeof usual === 'object') return toType(value) === toType(usual);
  return typeof usual !== 'number' || (typeof value !== 'object' && !Number.isNaN(Number(value)));
}
