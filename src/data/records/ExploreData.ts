import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { toNumber } from '../../foundation/values';
import { rewardForm } from '../rewardForm';
import type { RewardVO } from '../rewards';
import { RpcDataBase } from './RpcDataBase';
import { choiceForm, type Form, listForm, mapForm, numberForm, recordForm, wholeForm } from './salvage';

/** A hired explorer, as it is saved. */
export interface ExplorerVO {
  id: number;
  /** Game time of the hire. */
  time: number;
  /** Absent or -1 for an idle one. */
  teamID?: number;
  /** From 1, the lowest. */
  quality: number;
  /** Gives the explorer its name and its looks as well. */
  buffId: number;
}

/** An expedition from its start until its reward is collected. */
export interface ExplorerTeamVO {
  /** The slot that it takes. */
  id: number;
  /** The explorers' ids. */
  members: number[];
  startTime: number;
  endTime: number;
  rwdGeted: boolean;
  /** The dig level that it explores. */
  level: number;
  /** What it brings home, drawn at the start. */
  rwds: RewardVO[];
}

/** Explorers and their expeditions. It stores and answers; the expeditions themselves decide. */
export class ExploreData extends RpcDataBase {
  static readonly Event = {
    ExplorerChange: 'explorer_change',
    /** With the new count of today. */
    ExploreCount: 'explore_count',
  } as const;

  /** Explorers hired so far, those for free included. */
  get explorerHireTimes(): number {
    return this.getValue(GameDataKey.ExploreHireCnt, 0);
  }

  set explorerHireTimes(times: number) {
    this.setValue(GameDataKey.ExploreHireCnt, times);
  }

  get explorerHireTimesToday(): number {
    return toNumber(this.getTodayValue(GameDataKey.HireTimesToday, 0));
  }

  set explorerHireTimesToday(times: number) {
    this.setTodayValue(GameDataKey.HireTimesToday, times);
  }

  /** For the explorer just hired: raise the count first. */
  get explorerID(): number {
    return this.explorerHireTimes;
  }

  get myExplorers(): ExplorerVO[] {
    return Object.values(this._explorers);
  }

  setExplorer(explorer: ExplorerVO): void {
    this.setValue(GameDataKey.MyExplorer, { ...this._explorers, [explorer.id]: explorer });
    this.event(ExploreData.Event.ExplorerChange);
  }

  getExplorer(id: number): ExplorerVO | undefined {
    return this._explorers[id];
  }

  explorerQuitTeam(id: number): void {
    const explorer = this.getExplorer(id);
    if (!explorer) return;
    delete explorer.teamID;
    this.setValue(GameDataKey.MyExplorer, this._explorers);
  }

  removeExplorer(id: number): void {
    this.setValue(GameDataKey.MyExplorer, without(this._explorers, id));
    this.event(ExploreData.Event.ExplorerChange);
  }

  setExploreTeam(team: ExplorerTeamVO): ExplorerTeamVO {
    this.setValue(GameDataKey.ExploreTeam, { ...this._teams, [team.id]: team });
    return team;
  }

  removeExploreTeam(teamID: number): void {
    this.setValue(GameDataKey.ExploreTeam, without(this._teams, teamID));
  }

  getExploringTeamData(teamID: number): ExplorerTeamVO | undefined {
    return this._teams[teamID];
  }

  getExploreTeamByLevel(level: number | string): ExplorerTeamVO | undefined {
    return Object.values(this._teams).find((team) => Number(team.level) === Number(level));
  }

  getExploringTeamIds(): number[] {
    return Object.values(this._teams).map(({ id }) => id);
  }

  setExploreTeamUnlocked(id: number): void {
    this.setValue(GameDataKey.ExploreTeamUnlocked, { ...this._slots, [id]: true });
  }

  exploreTeamIsUnlocked(id: number): boolean {
    return this._slots[id] === true;
  }

  get exploreTeamUnlockedNum(): number {
    return this.unlockedTeamsId.length;
  }

  get unlockedTeamsId(): number[] {
    return Object.keys(this._slots).map(Number);
  }

  /** Slots without an expedition. */
  get restTeamNum(): number {
    return this.exploreTeamUnlockedNum - this.getExploringTeamIds().length;
  }

  get exploreCountToday(): number {
    return toNumber(this.getTodayValue(GameDataKey.ExploreCount, 0));
  }

  set exploreCountToday(count: number) {
    if (count === this.exploreCountToday) return;
    this.setTodayValue(GameDataKey.ExploreCount, count);
    this.event(ExploreData.Event.ExploreCount, count);
  }

  /** Expeditions sent so far. */
  get exploreCount(): number {
    return this.getValue(GameDataKey.ExploreCount, 0);
  }

  set exploreCount(count: number) {
    this.setValue(GameDataKey.ExploreCount, count);
  }

  get speedUpTimesToday(): number {
    return toNumber(this.getTodayValue(GameDataKey.SpeedUpTimes, 0));
  }

  set speedUpTimesToday(times: number) {
    this.setTodayValue(GameDataKey.SpeedUpTimes, times);
  }

  protected override _forms(): Record<string, Form> {
    const whole = wholeForm();
    const time = numberForm();
    const { buff, quality, ledge } = Cfg.ExploreCfg;
    const explorer = recordForm(
      { id: whole, quality: wholeForm(1, quality.length), buffId: choiceForm(...buff.map(({ id }) => id)) },
      { time, teamID: wholeForm(-1) },
    );
    const team = recordForm({
      id: whole,
      members: listForm(whole),
      endTime: time,
      level: wholeForm(1, ledge.length),
      rwds: listForm(rewardForm),
    });
    return {
      [GameDataKey.ExploreHireCnt]: whole,
      [GameDataKey.ExploreCount]: whole,
      [GameDataKey.MyExplorer]: mapForm(explorer),
      [GameDataKey.ExploreTeam]: mapForm(team),
      [GameDataKey.ExploreTeamUnlocked]: mapForm(choiceForm(true)),
    };
  }

  /** Explorers whose expedition could not be read are home again: nobody would ever bring them back. */
  protected override onSync(): void {
    for (const explorer of this.myExplorers) {
      const { teamID = -1 } = explorer;
      if (teamID !== -1 && !this.getExploringTeamData(teamID)) delete explorer.teamID;
    }
  }

  private get _explorers(): Record<string, ExplorerVO> {
    return this.getValue(GameDataKey.MyExplorer, {});
  }

  private get _teams(): Record<string, ExplorerTeamVO> {
    return this.getValue(GameDataKey.ExploreTeam, {});
  }

  private get _slots(): Record<string, true> {
    return this.getValue(GameDataKey.ExploreTeamUnlocked, {});
  }
}

function without<Value>(map: Record<string, Value>, key: number): Record<string, Value> {
  const { [key]: _, ...others } = map;
  return others;
}
