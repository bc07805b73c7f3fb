import { logIn } from '../data/fixture';
import type { DigStart } from '../data/records/SimuRpcProxy';
import { collectionBuffSlot, digDrawsSlot, parkTargetSlot } from '../data/services';
import { Cfg } from '../foundation/Cfg';
import { setRandomSource } from '../foundation/random';
import { functionSlot } from '../park/services';
import { collectionBuffs, digDraws } from './fillings';

/** For tests: a player with this role data can dig; the same dice fall each time. */
export function startDigging(role: Record<string, unknown> = {}, { parkLevel = 0, open = [] as string[] } = {}): void {
  setRandomSource(makeDice());
  logIn(role);
  digDrawsSlot.fill(digDraws);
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

function makeDice(): () => number {
  let last = 7;
  return () => {
    last = (last * 48_271) % 2_147_483_647;
    return last / 2_147_483_647;
  };
}
