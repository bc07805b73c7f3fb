import { ItemBag } from '../../src/data/items/ItemBag';
import { Player } from '../../src/data/player/Player';
import { RpcServer } from '../../src/data/records/RpcServer';
import { ParkTargetMgr } from '../../src/progression/targets/ParkTargetMgr';
import { item } from '../../world/tables/items';
import type { Account } from './Ledger';
import { reached } from './novelties';
import type { ParkPlayer } from './ParkPlayer';
import { coinsPerSecond, openSteps, stepName } from './steps';

const accounts = {
  coins: item.coin,
  diamonds: item.diamond,
  tickets: item.fishingTicket,
  letters: item.letter,
  'talent points': item.talentPoint,
};

/** Tells at the end of each day what it has brought and cost, what was new, and what the player waits for. */
export class Days {
  private _count = 0;
  private _digs = 0;
  private readonly _known = new Set<string>();

  constructor(private readonly _player: ParkPlayer) {}

  end(): string[] {
    const { ledger } = this._player;
    const news = reached().filter((one) => !this._known.has(one));
    for (const one of news) this._known.add(one);
    const { allDigCount } = RpcServer.digData;
    const digs = allDigCount - this._digs;
    this._digs = allDigCount;
    this._count += 1;
    const { accounts: books, seconds } = ledger.close();
    return [
      `Day ${this._count}: park level ${Player.level}, popularity ${Math.round(Player.popular)}, ${Math.round(coinsPerSecond())} coins/s, ` +
        `${digs} digs, ${RpcServer.powerData.curPower} stamina left`,
      ...Object.entries(accounts).map(([name, id]) => line(name, `${describe(books.get(id))}; has ${held(id)}`)),
      line('minutes', [...seconds].map(([doing, spent]) => `${doing} ${(spent / 60).toFixed(1)}`).join(', ')),
      line('new', news.join(' ') || 'nothing'),
      line('waits for', [...openTargets(), ...nextSteps()].join(', ')),
    ];
  }
}

const line = (head: string, text: string) => `  ${head.padEnd(14)}${text}`;
const held = (id: number) => short(ItemBag.me.getItemNum(id));

function short(num: number): string {
  if (num >= 1e6) return `${(num / 1e6).toFixed(1)}M`;
  return num >= 1e4 ? `${Math.round(num / 1000)}k` : `${Math.round(num)}`;
}

function describe(account: Account = new Map()): string {
  const entries = [...account].sort(([, a], [, b]) => b.gained - a.gained);
  const amounts = entries.map(([doing, { gained, spent }]) => {
    return [doing, gained && `+${short(gained)}`, spent && `-${short(spent)}`].filter(Boolean).join(' ');
  });
  return amounts.join(', ') || 'none';
}

function openTargets(): string[] {
  const { me } = ParkTargetMgr;
  const open = me.getCurShowListConf().filter(({ id }) => !me.checkGot(id));
  return open.map(({ id, title }) => `${title} ${me.getGoalValue(id)}/${me.getGoalTargetNum(id)}`);
}

/** The cheapest two. */
function nextSteps(): string[] {
  const steps = openSteps().sort((a, b) => a.price.num - b.price.num);
  const currency = (id: number) => (id === item.diamond ? 'diamonds' : 'coins');
  return steps.slice(0, 2).map((step) => `${stepName(step)} (${short(step.price.num)} ${currency(step.price.id)})`);
}
