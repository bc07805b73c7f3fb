import type { ItemCount } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { pileUp, RewardType, RewardVO } from '../../data/rewards';
import type { DigLevelBase } from '../../data/tables/DigLevelTable';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { giftSlot } from '../../park/home/services';

/** More draws than these are not made one by one. */
const mostDraws = 100;

/** What an expedition to that dig level brings home; `buffs` is what its members are worth together, by kind, in percent. */
export function rollRewards(level: number, buffs: Record<number, number>): RewardVO[] {
  const row = TableServer.digLevelTable.getDigLevel(level)!;
  const { Coin, Diamond, Fossil, Collection } = Cfg.ExploreCfg.buffType;
  const rewards: RewardVO[] = [];
  const add = (id: number, number: number) => {
    if (number > 0) rewards.push(RewardVO.item(id, number));
  };
  add(ItemBag.DiamondId, countHits(row.exploreDmdNumber, row.exploreDmdProb + buffs[Diamond]));
  add(ItemBag.MoneyBagId, (row.exploreGoldCoinPart * (buffs[Coin] + 100)) / 100);
  rewards.push(...rollFossils(row, buffs[Fossil]));
  rewards.push(...rollRelics(countHits(row.exploreCollectionNumber, row.exploreCollectionProb + buffs[Collection])));
  add(ItemBag.InviteLetter, countHits(row.exploreInvitationNumber, row.exploreInvitationProb));
  add(ItemBag.FishingTicket, countHits(row.exploreFishingTicketNumber, row.exploreFishingTicketProb));
  return [...rewards, ...rollNewYearItems()];
}

/** So many draws with that chance in percent. */
function countHits(draws: number, percent: number): number {
  let hits = 0;
  for (let i = 0; i < Math.min(draws, mostDraws); i += 1) hits += Number(_Math.random_range_int(0, 100) < percent);
  return draws > mostDraws ? hits + Math.floor(((draws - mostDraws) * percent) / 100) : hits;
}

/** A fossil is as likely as there are bones of it in the skeletons of that level. */
function rollFossils(row: DigLevelBase, buff: number): RewardVO[] {
  const bones = row.existVorn
    .flatMap((id) => TableServer.vornTable.getVorn(id)!.parts)
    .flatMap(({ id, num }) => Array<number>(num).fill(id));
  const hits = countHits(row.exploreFossilNumber, row.exploreFossilProb + buff);
  const drawOne = () => new RewardVO(bones[_Math.random_range_int(0, bones.length)], 1, RewardType.Fossil, '');
  return pileUp(Array.from({ length: hits }, drawOne));
}

function rollRelics(draws: number): RewardVO[] {
  const { collection } = Cfg.ExploreCfg.reward;
  const drawOne = () => {
    const { id, num }: ItemCount = collection[_Math.rand_weights_by(collection, 'weight')];
    return RewardVO.item(id, num);
  };
  return pileUp(Array.from({ length: draws }, drawOne));
}

/** They stay apart from the others, also where an id is the same. */
function rollNewYearItems(): RewardVO[] {
  if (!giftSlot.use.checkActivityIntime(Cfg.ActivityCfg.newYear)) return [];
  const { confNum, prop, ids } = Cfg.ExploreCfg.newYearOutput;
  const drawOne = () => RewardVO.item(ids[_Math.random_range_int(0, ids.length)]);
  return pileUp(Array.from({ length: countHits(confNum, prop) }, drawOne));
}
