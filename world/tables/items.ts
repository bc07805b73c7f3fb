import { img, itemLargePicture, itemPicture, ui, vornPicture } from '../names';
import { stormSpecies, vornId } from './species';
import type { ItemRow } from './types';

/** Ids that the game itself knows stand first; it counts coins as item 1 and grants them as coin parts, item 11. */
export const item = {
  coin: 1,
  diamond: 2,
  bomb: 4,
  fishingTicket: 5,
  coinPart: 11,
  letter: 12,
  stamina: 13,
  talentPoint: 14,
  vornPack: 15,
  relicPack: 16,
  ancientEgg: 17,
  lantern: 301,
  blessing: 302,
} as const;

/** The collectibles, in the order in which their buffs are numbered. */
export const relics = [401, 402, 403, 404, 405, 406] as const;

const row = (id: number, name: string, more: Partial<ItemRow> = {}): ItemRow => ({
  id,
  name,
  icon: ui(itemPicture(id)),
  icon2: img(itemLargePicture(id)),
  ...more,
});

/** A pack brings one more of the species that the park shows already, mostly a small one. */
const packSpecies = [30, 26, 20, 16, 13, 10, 8, 6, 5, 4].map((w, i) => ({ type: i + 1, w }));

export const itemTable: ItemRow[] = [
  row(item.coin, '金币', { type: 'money' }),
  row(item.diamond, '钻石', { type: 'diamond' }),
  row(item.bomb, '炸药'),
  row(item.fishingTicket, '钓鱼券'),
  row(item.coinPart, '钱袋', { type: 'money' }),
  row(item.letter, '邀请函'),
  row(item.stamina, '体力', { type: 'package', useFunc: 'AddStamina' }),
  row(item.talentPoint, '技能点'),
  row(item.vornPack, '沃恩礼包', { useFunc: 'AddVorn', useArgs: packSpecies }),
  row(item.relicPack, '藏品礼包', { useFunc: 'AddCollection', useArgs: relics.map((id) => ({ id, weight: 10 })) }),
  // More of the holy vorn without bones for those who have one; everybody else finds in it what a pack brings.
  row(item.ancientEgg, '远古蛋', { useFunc: 'AddVorn', useArgs: [{ type: stormSpecies, w: 10_000 }, ...packSpecies] }),
  row(item.lantern, '红灯笼'),
  row(item.blessing, '福字'),
  row(401, '旧合成炉', { type: 'collection' }),
  row(402, '考古铲', { type: 'collection' }),
  row(403, '大钱柜', { type: 'collection' }),
  row(404, '铜铃铛', { type: 'collection' }),
  row(405, '许愿币', { type: 'collection' }),
  row(406, '老招牌', { type: 'collection' }),
  // The golden egg asks for its vorn by an item's row.
  { id: vornId(stormSpecies, 1), name: '圣岚沃恩', icon: ui(vornPicture(stormSpecies, 1, 'icon')) },
];
