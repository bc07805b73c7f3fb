import type { PromoteEntry, PromoteLine } from '../../../world/tables/types';
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Occlude } from '../../foundation/Occlude';
import { isNumber } from '../../foundation/values';

/** Rounds through an entry that says nothing of them. */
const manyRounds = 10000;

/** What an entry asks for after `used` lines of it; nothing when its rounds are used up. */
export function pickLine(entry: Partial<PromoteEntry> & PromoteLine, used: number): PromoteLine | undefined {
  const { name, promotes: lines, loop } = entry;
  if (!lines || !name) return entry;
  if (!lines.length) return undefined;
  const isEndless = loop === 0;
  if (!isEndless && Math.floor(used / lines.length) >= (isNumber(loop) ? loop : manyRounds)) return undefined;
  const position = isEndless ? Math.max(0, Math.min(used, lines.length - 1)) : used % lines.length;

  const { adv, share } = Cfg.FreePromoteCfg;
  if (AppSetting.isReview) return adv;
  // From the present line on, and around.
  const inTurn = [...lines.slice(position), ...lines.slice(0, position)];
  if (Occlude.isOccluded(Cfg.Occ.share)) return inTurn.find(({ first }) => first === 'adv') ?? adv;
  if (Occlude.isOccluded(Cfg.Occ.adv)) {
    const open = inTurn.find(({ first }) => first === 'share');
    return open ?? { ...share, shareFuncName: inTurn.at(-1)!.shareFuncName ?? 'unKnow' };
  }
  return lines[position];
}
