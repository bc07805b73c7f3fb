import type { ItemCount } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardType, RewardVO } from '../../data/rewards';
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
    if (number > 0) rewards.push(item(id, number));
  };
  add(ItemBag.DiamondId, countHits(row.exploreDmdNumber, row.exploreDmdProb + buffs[Diamond]));
  add(ItemBag.MoneyBagId, (row.exploreGoldCoinPart * (buffs[Coin] + 100)) / 100);
  rollFossils(rewards, row, buffs[Fossil]);
  rollRelics(rewards, countHits(row.exploreCollectionNumber, row.exploreCollectionProb + buffs[Collection]));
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
function rollFossils(rewards: RewardVO[], row: DigLevelBase, buff: number): void {
  const bones = row.existVorn
    .flatMap((id) => TableServer.vornTable.getVorn(id)!.parts)
    .flatMap(({ id, num }) => Array<number>(num).fill(id));
  for (let left = countHits(row.exploreFossilNumber, row.exploreFossilProb + buff); left > 0; left -= 1) {
    pile(rewards, new RewardVO(bones[_Math.random_range_int(0, bones.length)], 1, RewardType.Fossil, ''));
  }
}

function rollRelics(rewards: RewardVO[], draws: number): void {
  const { collection } = Cfg.ExploreCfg.reward;
  for (let left = draws; left > 0; left -= 1) {
    const { id, num }: ItemCount = collection[_Math.rand_weights_by(collection, 'weight')];
    pile(rewards, item(id, num));
  }
}

/** They stay apart from the others, also where an id is the same. */
function rollNewYearItems(): RewardVO[] {
  const rewards: RewardVO[] = [];
  if (!giftSlot.use.checkActivityIntime(Cfg.ActivityCfg.newYear)) return rewards;
  const { confNum, prop, ids } = Cfg.ExploreCfg.newYearOutput;
  for (let left = countHits(confNum, prop); left > 0; left -= 1) {
    pile(rewards, item(ids[_Math.random_range_int(0, ids.length)], 1));
  }
  return rewards;
}

const item = (id: number, number: number) => new RewardVO(id, number, RewardType.Item, '');

/** Adds to what is there of the same kind. */
function pile(rewards: RewardVO[], reward: RewardVO): void {
  const same = rewards.find(({ id, type }) => id === reward.id && type === reward.type);
  if (same) same.number += reward.number;
  else rewards.push(reward);
}
