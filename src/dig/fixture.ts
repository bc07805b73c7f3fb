import { logIn } from '../data/fixture';
import type { DigStart } from '../data/records/SimuRpcProxy';
import { collectionBuffSlot, digDrawsSlot, parkTargetSlot } from '../data/services';
import { Cfg } from '../foundation/Cfg';
import { seededDice, setRandomSource } from '../foundation/random';
import { functionSlot } from '../park/services';
import { DigFragmentMgr } from './DigFragmentMgr';
import { collectionBuffs } from './fillings';

/** For tests: a player with this role data can dig; the same dice fall each time. */
export function startDigging(role: Record<string, unknown> = {}, { parkLevel = 0, open = [] as string[] } = {}): void {
  setRandomSource(seededDice(7));
  logIn(role);
  digDrawsSlot.fill(DigFragmentMgr.me);
  collectionBuffSlot.fill(collectionBuffs);
  parkTargetSlot.fill({ parkLevel: () => parkLevel });
  functionSlot.fill({ isFuncOpen: (entry) => open.some((name) => Cfg.FuncList[name] === entry) });
}

/** A dig with nothing in it but what is given here. */
export const dig = (finds: Partial<DigStart>): DigStart => ({
  fossil: [],
  moneyNum: 0,
  diamondNum: 0,
  hireTicketNum: 0,
  otherItems: [],
  collects: [],
  fakeNum: 0,
  ...finds,
});
