import { BattleMgr } from '../../../src/battle/BattleMgr';
import type { TalentNode } from '../../../src/battle/talents/TalentNode';
import { ItemBag } from '../../../src/data/items/ItemBag';
import { TableServer } from '../../../src/data/tables/TableServer';
import { Cfg } from '../../../src/foundation/Cfg';
import { functionSlot } from '../../../src/park/services';
import type { ItemCount } from '../../../world/tables/types';
import { fight } from '../../battles/fights';
import { talentsFor } from '../../battles/talents';
import type { Activity } from '../ParkPlayer';

const secondsToChoose = 8;
const defeat = 'defeat';

/** Fights on until a fight is lost, and not again on that day. Talents are bought as soon as there are points for them. */
export const league: Activity = {
  name: 'league',
  play(player) {
    if (!functionSlot.use.isFuncOpen(Cfg.FuncList.battle)) return;
    const { me } = BattleMgr;
    while (!player.timesToday(defeat) && me.refreshReminder()) {
      const { chapter, levelProgress, firstRewardProgress, chapterRewardProgress } = me;
      const { firstRewards, rewards } = TableServer.battleTable.getLevelByID(chapter.levels[levelProgress]);
      const fought = fight(1);
      fought?.field.goOn();
      me.endBattle();
      if (!fought) break;
      player.spend(fought.outcome.seconds + secondsToChoose);
      if (!fought.outcome.isWin) {
        player.countToday(defeat);
        break;
      }
      take(levelProgress >= firstRewardProgress ? firstRewards : rewards);
      const isWon = levelProgress === chapter.levelCount - 1;
      if (isWon && chapterRewardProgress < chapter.id) {
        take(chapter.rewards);
        me.chapterRewardProgress = chapter.id;
        functionSlot.use.unlockFunc(Cfg.FuncList.talent);
      }
    }
    learn();
  },
};

function take(rewards: readonly ItemCount[]): void {
  for (const { id, num } of rewards) ItemBag.me.addItem(id, num);
}

function learn(): void {
  if (!functionSlot.use.isFuncOpen(Cfg.FuncList.talent)) return;
  for (let node = cheapestTalent(); node; node = cheapestTalent()) {
    ItemBag.me.removeItem(ItemBag.TalentPoint, node.upgradeCost);
    node.upgrade();
  }
}

function cheapestTalent(): TalentNode | undefined {
  return talentsFor(ItemBag.me.getItemNum(ItemBag.TalentPoint)).sort((a, b) => a.upgradeCost - b.upgradeCost)[0];
}
