/*
 * Plays fights on an unseen field and checks what they leave behind. `meet` sets up both sides,
 * the player's first and the enemies' second. Tests of single hands read the field's log through
 * `watch`, which steps the clock and cuts the log between two hands. Those about the end of a
 * fight look instead at the result, at the field and at what `BattleMgr` keeps for the next one.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { BattleMgr } from '../BattleMgr';
import { meet, setDice } from '../fixture';
import { TalentAffectType } from '../talents/kinds';
import type { UnseenField } from '../UnseenField';
import { BattleBuffName } from './buffs';
import { SoldierCamp } from './kinds';

// Battle type 1 beats 2, 2 beats 3, 3 beats 1. A vorn's id ends with its species and its level.
const shield = 10012;
const claw = 10022;
const wing = 10032;
const holy = { flames: 11001, mist: 11011, spring: 11021, frost: 11031, wind: 11041 };

// Keeps the dice that one test has loaded from deciding the next.
afterEach(() => {
  setDice(0.5);
  vi.restoreAllMocks();
});

/** What happens until so many hands are over, or the fight is. */
function watch(field: UnseenField, hands = 99): string[] {
  const isActing = (line: string) => line.endsWith('acts');
  // Does nothing in a fight that runs already, so a second `watch` carries on. The log still holds
  // the earlier hands: 1, then 3, plays two more.
  BattleMgr.me.battleground!.startBattle();
  // Runs into the hand after the last one wanted, since its `acts` line is the sign that the one
  // before has ended.
  while (!field.result && field.log.filter(isActing).length <= hands) field.clock.step(16);
  return field.result ? field.log : field.log.slice(0, field.log.findLastIndex(isActing));
}

// Friend 1, a claw, passes over the shield with 300 for the wing with 400, because it beats wings.
// Enemy 1 beats neither friend and takes the weaker, 800 against 900.
it('lets the fastest strike first, at the weakest of those whom it beats', () => {
  const { field } = meet(
    [
      [shield, { atk: 100, hp: 900, spe: 90 }],
      [claw, { atk: 100, hp: 800, spe: 110 }],
    ],
    [
      { vornId: shield, attack: 10, hp: 300, speed: 90 },
      { vornId: claw, attack: 10, hp: 350, speed: 100 },
      { vornId: wing, attack: 10, hp: 400, speed: 80 },
    ],
  );
  // Of two as fast as each other, the one that came first: the enemy.
  expect(watch(field, 5)).toEqual([
    'friend 1: acts',
    'enemy 2: normalAttack 128',
    'enemy 1: acts',
    'friend 1: normalAttack 13',
    'enemy 0: acts',
    'friend 1: normalAttack 16',
    'friend 0: acts',
    'enemy 1: normalAttack 128',
    'enemy 2: acts',
    'friend 0: normalAttack 16',
  ]);
});

// A hand that ended twice would start two others, and the list of hands would show it. The two
// with 5 hit points fall in their own hands; the one with 14 outlives its blow and falls to the
// friend's.
describe('who falls by what comes back for its own blow', () => {
  it.each([0.05, 0.9])('ends its hand once, also when it is gone after %d s', (seconds) => {
    const { field } = meet(
      [[shield, { atk: 10, hp: 2000, spe: 100 }]],
      [
        { vornId: shield, attack: 100, hp: 5, speed: 200 },
        { vornId: holy.flames, attack: 100, hp: 5, speed: 150, skillRate: 1 },
        { vornId: shield, attack: 100, hp: 14, speed: 120 },
      ],
      { [TalentAffectType.hitBack]: 10 },
    );
    field.paces.dead = seconds;
    const hands = watch(field).filter((line) => line.endsWith('acts'));
    expect([hands, field.result?.isWin]).toEqual([
      ['enemy 0: acts', 'enemy 1: acts', 'enemy 2: acts', 'friend 0: acts'],
      true,
    ]);
  });
});

describe('a holy species', () => {
  const foes = [1, 2].map(() => ({ vornId: shield, attack: 10, hp: 900, speed: 90 }));
  const hits = (hurt: number) => [0, 1].map((place) => `enemy ${place}: normalAttack ${hurt}`);

  it.each([
    ['flames', '100', hits(73)],
    ['mist', '101', [...hits(91), 'enemy 0: effect 30', 'enemy 1: effect 30']],
    ['wind', '110', hits(91)],
  ] as const)('strikes all with its %s', (kind, skill, after) => {
    const { field } = meet(
      [[holy[kind], { atk: 100, hp: 900, spe: 100, skillRate: 1, skillHurts: [1, 0.7, 0.5] }]],
      foes,
    );
    setDice(0.4999);
    expect(watch(field, 1)).toEqual(['friend 0: acts', `friend 0: skill ${skill}`, ...after]);
  });

  // The third hand is the last frozen one: between `acts` and the end of the effect nobody is
  // struck.
  it('freezes some with its frost, and they lose a hand', () => {
    const { field } = meet([[holy.frost, { atk: 100, hp: 900, spe: 100, skillRate: 1 }]], foes);
    setDice(0.3);
    expect(watch(field, 3).slice(-6)).toEqual([
      'enemy 0: effect 34',
      'enemy 1: effect 34',
      'enemy 0: acts',
      'enemy 0: no effect 34',
      'enemy 1: acts',
      'enemy 1: no effect 34',
    ]);
  });

  it('heals its side with its spring', () => {
    const { field } = meet(
      [
        [holy.spring, { atk: 100, hp: 900, spe: 80, skillRate: 1, skillHurts: [1, 0.1, 0.5] }],
        [shield, { atk: 100, hp: 900, spe: 70 }],
      ],
      foes,
    );
    // With two to heal, the second of `skillHurts` counts: 900 * 0.1 = 90. The healing comes
    // before the blow lands.
    expect(watch(field, 3).slice(-3)).toEqual(['friend 0: heal 90', 'friend 1: heal 90', 'enemy 0: normalAttack 103']);
  });
});

it('strikes twice by talent, but hurts nobody who is invincible', () => {
  const { field, battleground } = meet(
    [[wing, { atk: 100, hp: 900, spe: 100 }]],
    [{ vornId: wing, attack: 10, hp: 900, speed: 90 }],
    { [TalentAffectType.extraHurt]: 20 },
  );
  // 20 percent of 103 is 20.6, rounded up to 21.
  expect(watch(field, 1)).toContain('enemy 0: normalAttack 103 + 21');
  battleground.addBuffs(SoldierCamp.enemy, BattleBuffName.Invincible);
  // The buff clears `extraHurt` as well, so the line has no second number.
  expect(watch(field, 3)).toContain('enemy 0: normalAttack 0');
});

describe('after a fight', () => {
  const tough = { vornId: shield, attack: 10, hp: 300, speed: 90 };

  it.each([true, false])('the result waits for the last fall; the player leaves before: %s', (leaves) => {
    const { field, battleground } = meet([[claw, { atk: 900, hp: 900, spe: 100 }]], [tough]);
    field.paces.dead = 10;
    battleground.startBattle();
    const pass = (seconds: number) => {
      for (let i = 0; i < seconds * 60; i += 1) field.clock.step(1000 / 60);
    };
    pass(5);
    expect([battleground.battleHelper.isAllDead(SoldierCamp.enemy), field.result]).toEqual([true, null]);
    // Leaving drops the field's listener on the falling fighter, so its end, 10 s after the blow,
    // brings no result.
    if (leaves) BattleMgr.me.endBattle();
    pass(10);
    expect(field.result?.isWin).toBe(leaves ? undefined : true);
  });

  it('the winners stay as they are for the next level', () => {
    const { field, battleground } = meet([[claw, { atk: 200, hp: 900, spe: 100 }]], [tough, tough]);
    const heard: unknown[] = [];
    battleground.on('battleClear', null, (isWin) => heard.push(isWin));
    field.fightOut();
    // Neither call may change anything: the fight counts as running until the result has been
    // left.
    battleground.startBattle();
    battleground.addFriendVornByOneKey();
    const [record] = battleground.awaitSoldiers;
    const { hp } = record;
    field.goOn();
    expect(hp).toBeLessThan(900);
    expect([record.hp, record.isBattle, battleground.levelId, BattleMgr.me.levelProgress]).toEqual([hp, true, 2, 1]);
    expect(battleground.battleHelper.isAllDead(SoldierCamp.enemy)).toBe(false);
    expect([heard, BattleMgr.me.getEnemyInfo()]).toEqual([[true], [undefined, undefined, undefined]]);
  });

  it('the losers are gone, and their enemies as weak as they have left them', () => {
    const { field, battleground } = meet([[claw, { atk: 100, hp: 30, spe: 100 }]], [{ ...tough, hp: 90 }, tough]);
    field.fightOut();
    const powers: unknown[][] = [];
    battleground.on('fightChange', null, (...power) => powers.push(power));
    field.goOn();
    // The friend fells enemy 0 (103 against 90), drops to 14, strikes enemy 1 down to 300 - 103 =
    // 197 and falls to the next 16.
    expect([BattleMgr.me.getEnemyInfo(), powers[0]]).toEqual([
      [0, 197, 0],
      [0, SoldierCamp.friend],
    ]);
    BattleMgr.me.endBattle();
    BattleMgr.me.startBattle(1);
    expect([battleground.isSelfEmpty, BattleMgr.me.battleground!.awaitSoldiers[0].isDead]).toEqual([true, true]);
    // A saved 0 keeps the fallen enemy off the field; the one with 197 returns.
    expect(BattleMgr.me.battleground!.battleHelper.getSameCompsVorn(SoldierCamp.enemy)).toHaveLength(1);
  });
});
