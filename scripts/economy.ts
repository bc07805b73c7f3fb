import { numbers, packedOf, pairOf, read } from '../world/tables/check/reading';
import { makeConfig } from '../world/tables/index';

/**
 * When does an eager player reach which park level? A quick model of the tables' numbers: incomes, costs, draws and
 * targets are those of the game, what fingers do is guessed. It says whether a curve bends, not what a second brings.
 */
const config = makeConfig();
const { sheets } = read(config);

const minute = 60;
const day = 24 * 60 * minute;
/** The first day begins with a long visit; then come five short ones a day. */
const visits = (days: number) => [
  { from: 0, to: 45 * minute },
  ...Array.from({ length: days * 5 }, (_, i) => {
    const from = Math.floor(i / 5) * day + (i % 5) * 3 * 60 * minute + 2 * 60 * minute;
    return { from, to: from + 15 * minute };
  }),
];

/** Seconds for a dig, and for everything else that a player does before looking up again. */
const digSeconds = 50;
const breath = 8;
/** Share of the drawn fossils that three chisels bring to light, and diamonds that lie beside them. */
const fossilLuck = 0.7;
const diamondsPerDig = 1.2;
/** Missions, sign-in, visitors and bubbles. */
const diamondsPerDay = 60;

let seed = 7;
const dice = () => {
  seed = (seed * 1103515245 + 12345) % 2147483648;
  return seed / 2147483648;
};
const oneOf = <T>(list: T[]) => list[Math.floor(dice() * list.length)];

interface Kind {
  type: number;
  rows: (typeof sheets.vorn)[number][];
  need: [fossil: number, slots: number][];
}
const kinds: Kind[] = [...new Set(sheets.vorn.map(({ type }) => Number(type)))]
  .filter((type) => type < 100)
  .map((type) => {
    const rows = sheets.vorn.filter((line) => line.type === type);
    return { type, rows, need: packedOf(rows[0].parts) };
  });

interface Building {
  level: number;
  income: number;
}
interface Habitat extends Building {
  kind: Kind;
  /** How many vorns of each level live here or wait for a place. */
  vorns: number[];
}

const never = Number.POSITIVE_INFINITY;
const step = (building: Building, cost: number, diamonds = 0) => ({ building, cost, diamonds });

class Player {
  time = 0;
  coins = config.InitCfg.NewPlayerReward.find(({ id }) => id === 1)?.num ?? 0;
  diamonds = config.InitCfg.NewPlayerReward.find(({ id }) => id === 2)?.num ?? 0;
  stamina = config.PowerCfg.InitialValue;
  claimed: number[] = [];
  digs = 0;
  bones = new Map<number, number>();
  decks = new Map<string, number[]>();
  habitats: Habitat[] = [];
  stores: Building[] = [];
  gate: Building = { level: 1, income: 0 };
  gateOpen = 0;
  lit = new Set<unknown>();
  /** Seconds and income at which each park level came. */
  reached = new Map([[0, { time: 0, rate: 0 }]]);

  get parkLevel() {
    return this.claimed.length;
  }
  coinPart() {
    const { a, b } = config.MoneyStorageCfg.moneyBag;
    return a * this.parkLevel ** 2 + b;
  }

  popularity() {
    let sum = config.InitCfg.initPopular;
    for (const { kind, vorns, level } of this.habitats) {
      let places = Number(sheets.habitat[level - 1].maxVorn);
      for (let i = vorns.length - 1; i >= 0; i--) {
        const shown = Math.min(places, vorns[i] ?? 0);
        sum += shown * Number(kind.rows[i].popularity);
        places -= shown;
      }
    }
    for (const line of sheets.vorn) if (this.lit.has(line.id)) sum += Number(line.lightenPopularity);
    return sum;
  }

  gateMost() {
    const { m, a, b, c } = config.MoneyStorageCfg.gateIncome;
    return (this.popularity() + m) * a * (b + c * this.gate.level);
  }
  gateSeconds = () => config.TicketLobbyUpdateCfg.update[this.gate.level - 1].time;

  /** Coins a second while everything runs. */
  rate() {
    const habitats = this.habitats.reduce((sum, { level }) => sum + Number(sheets.habitat[level - 1].output), 0);
    const stores = this.stores.reduce(
      (sum, { level }, i) => sum + config.StoreUpdateCfg[`update${i}`][level - 1].income,
      0,
    );
    return habitats + stores + this.gateMost() / this.gateSeconds();
  }

  pass(seconds: number) {
    this.time += seconds;
    for (const home of this.habitats) {
      const row = sheets.habitat[home.level - 1];
      home.income = Math.min(Number(row.maxCoin), home.income + Number(row.output) * seconds);
    }
    for (const [i, store] of this.stores.entries()) {
      const row = config.StoreUpdateCfg[`update${i}`][store.level - 1];
      store.income = Math.min(row.size, store.income + row.income * seconds);
    }
    const open = Math.min(seconds, this.gateOpen);
    this.gateOpen -= open;
    this.gate.income += (this.gateMost() / this.gateSeconds()) * open;
    const most = config.PowerCfg.MaxValue + Math.floor(this.parkLevel / config.PowerCfg.LevelAdd);
    if (this.stamina < most) this.stamina = Math.min(most, this.stamina + seconds / config.PowerCfg.RecoverTime);
    this.diamonds += (diamondsPerDay * seconds) / day;
  }

  collect() {
    for (const building of [...this.habitats, ...this.stores, this.gate]) {
      this.coins += building.income;
      building.income = 0;
    }
    if (this.habitats.length > 0 && this.gateOpen === 0) this.gateOpen = this.gateSeconds();
  }

  /** Where a new species waits, else where the deepest ground is. */
  digLevel() {
    const open = sheets.digLevel.filter(({ unlockLv }) => Number(unlockLv) <= this.parkLevel);
    const known = this.habitats.map(({ kind }) => Number(kind.rows[0].id));
    return open.find(({ existVorn }) => numbers(existVorn).some((id) => !known.includes(id))) ?? oneOf(open);
  }

  dig() {
    this.stamina -= 1;
    this.digs += 1;
    this.diamonds += diamondsPerDig;
    this.coins += 1.5 * this.coinPart();
    const level = this.digLevel();
    const preset = config.DigLevelCfg[`spLevel1_${this.digs}`];
    if (preset) for (const fossil of preset.fossils) this.find(fossil);
    else {
      const pools = dice() < Number(level.threeFossilRate) ? [1, 2, 3] : [1, 2];
      for (const pool of pools) {
        const key = `${level.id}/${pool}`;
        const full = packedOf(level[`pool${pool}` as 'pool1']).flatMap(([id, count]) => Array<number>(count).fill(id));
        const deck = this.decks.get(key) ?? [];
        if (deck.length === 0) deck.push(...full);
        this.decks.set(key, deck);
        const fossil = oneOf([...new Set(deck)]);
        if (dice() > fossilLuck) continue;
        deck.splice(deck.indexOf(fossil), 1);
        this.find(fossil);
      }
    }
    this.revive();
  }
  find(fossil: number) {
    this.bones.set(fossil, (this.bones.get(fossil) ?? 0) + 1);
  }

  revive() {
    for (const kind of kinds) {
      if (kind.need.some(([fossil, slots]) => (this.bones.get(fossil) ?? 0) < slots)) continue;
      for (const [fossil, slots] of kind.need) this.bones.set(fossil, this.bones.get(fossil)! - slots);
      let home = this.habitats.find((habitat) => habitat.kind === kind);
      if (!home) {
        home = { kind, level: 1, income: 0, vorns: kind.rows.map(() => 0) };
        this.habitats.push(home);
        if (this.habitats.length % 5 === 0) this.stores.push({ level: 1, income: 0 });
      }
      home.vorns[0] += 1;
      this.lit.add(kind.rows[0].id);
    }
  }

  merge() {
    for (const { kind, vorns } of this.habitats) {
      for (const [i, row] of kind.rows.entries()) {
        const cost = pairOf(row.upgradeCost)[1];
        while (vorns[i] >= 2 && cost > 0 && Number(row.parkLevel) <= this.parkLevel && this.coins >= cost) {
          this.coins -= cost;
          vorns[i] -= 2;
          vorns[i + 1] += 1;
          this.lit.add(kind.rows[i + 1].id);
        }
      }
    }
  }

  /** Pays for the cheapest next step first: it is nearly always the best one. */
  upgrade() {
    for (;;) {
      const steps = [this.gateStep(), ...this.stores.map(this.storeStep), ...this.habitats.map(this.homeStep)];
      const affordable = steps.filter(({ cost, diamonds }) => cost <= this.coins && diamonds <= this.diamonds);
      if (affordable.length === 0) return;
      const cheapest = affordable.reduce((a, b) => (b.cost < a.cost ? b : a));
      this.coins -= cheapest.cost;
      this.diamonds -= cheapest.diamonds;
      cheapest.building.level += 1;
    }
  }
  gateStep = () => {
    const levels = config.TicketLobbyUpdateCfg.update;
    return step(this.gate, this.gate.level < levels.length ? levels[this.gate.level - 1].cost.num : never);
  };
  storeStep = (store: Building, i: number) => {
    const levels = config.StoreUpdateCfg[`update${i}`];
    return step(store, store.level < levels.length ? levels[store.level - 1].cost.num : never);
  };
  homeStep = (home: Habitat) => {
    const row = sheets.habitat[home.level - 1];
    const grown = home.vorns.some((count, i) => count > 0 && i + 1 >= Number(row.vornLevel ?? 0));
    return step(home, (grown && Number(row.upgradeCost)) || never, Number(row.advanceCost ?? 0));
  };

  done(line: (typeof sheets.mission)[number]): boolean {
    const [first, second] = numbers(line.target);
    const homeOf = (type: unknown) => this.habitats.find(({ kind }) => kind.type === type);
    const vorn = sheets.vorn.find(({ id }) => id === first);
    const tests: (() => boolean)[] = [
      () => false,
      () => this.popularity() >= first,
      () => this.habitats.length >= first,
      () => Boolean(homeOf(vorn?.type)?.vorns.some((count, i) => count > 0 && i + 1 >= Number(vorn?.level))),
      () => this.digs >= first,
      () => this.gate.level >= first,
      () => (homeOf(first)?.level ?? 0) >= second,
      () => (this.stores[first]?.level ?? 0) >= second,
      () => this.habitats.filter(({ level }) => level >= second).length >= first,
    ];
    return tests[Number(line.tp)]();
  }

  claim() {
    const group = this.parkLevel - (this.parkLevel % 4);
    for (const line of sheets.mission.slice(group, group + 4)) {
      if (this.claimed.includes(Number(line.id)) || !this.done(line)) continue;
      const [item, count] = pairOf(line.reward);
      if (item === 2) this.diamonds += count;
      else this.coins += count * this.coinPart();
      this.claimed.push(Number(line.id));
      this.reached.set(this.parkLevel, { time: this.time, rate: this.rate() });
    }
  }
}

const player = new Player();
for (const { from, to } of visits(30)) {
  if (from > player.time) player.pass(from - player.time);
  while (player.time < to) {
    player.collect();
    player.claim();
    player.merge();
    player.upgrade();
    player.claim();
    if (player.stamina >= 1) {
      player.dig();
      player.pass(digSeconds);
    } else player.pass(breath);
  }
}

const spent = (seconds: number) => {
  if (seconds < 90 * minute) return `${Math.round(seconds / minute)} min`;
  return seconds < day ? `${(seconds / 3600).toFixed(1)} h` : `${(seconds / day).toFixed(1)} days`;
};
console.log('park level   after        coins a second');
for (const [level, { time, rate }] of player.reached) {
  if (level % 4 === 0) console.log(`${level}`.padEnd(13) + spent(time).padEnd(13) + Math.round(rate));
}
