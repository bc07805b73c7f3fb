import { Apc, type ApcBase } from './ferrun/Apc';

/** A part of the game that is set up and taken down as a stage of its own. */
export interface IFrameLogic {
  /** Answers a chain when it takes time. */
  onInit(reset: boolean): ApcBase | undefined;
  onDestroy(): ApcBase | undefined;
  /** True when the game goes to the background. */
  onSwitchStage(hidden: boolean): void;
}

/** Sets logics up one after another, and takes them down alike. */
export class Framework {
  private static _me: Framework | null = null;
  private readonly _logics: IFrameLogic[] = [];

  static get me(): Framework {
    Framework._me ??= new Framework();
    return Framework._me;
  }

  addLogic(logic: IFrameLogic): void {
    this._logics.push(logic);
  }

  init(reset = false): ApcBase {
    return this._inTurn((logic) => logic.onInit(reset));
  }

  destroy(): ApcBase {
    return this._inTurn((logic) => logic.onDestroy());
  }

  switchStage(hidden: boolean): void {
    for (const logic of this._logics) logic.onSwitchStage(hidden);
  }

  /** From the first stage on that takes time, each waits for the one before. */
  private _inTurn(run: (logic: IFrameLogic) => ApcBase | undefined): ApcBase {
    return Apc.process((complete) => {
      let last: ApcBase | undefined;
      for (const logic of this._logics) last = last ? last.then(() => run(logic)) : run(logic);
      if (last) last.then(() => complete());
      else complete();
    });
  }
}
