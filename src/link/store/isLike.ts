import { isNull, toType } from '../../foundation/values';

/** Whether a stored value is there, and a list or a record where its reader expects one: saved data come from outside. */
export function isLike(value: unknown, usual: unknown): boolean {
  return !isNull(value) && (isNull(usual) || typeof usual !== 'object' || toType(value) === toType(usual));
}
