import type { Place } from '../../src/hand/place';
import type { Played } from './RandomPlayer';

/** Pieces of a dig, and the stones over some of them: cell by cell, twice. */
const [rows, columns] = [6, 5];

/** A new player who does what the guides ask for, and nothing else. */
export class LedPlayer {
  private _heard = '';

  constructor(private readonly _game: Pick<Played, 'find' | 'pass' | 'page'>) {}

  /** What the guide says now; nothing while it waits. */
  async hears(): Promise<string> {
    this._heard = '';
    for (const words of ['talkCom/talk', 'tip/desc']) {
      const said = await this._game.find(`GuideDlg/${words}`);
      if (said?.visible) this._heard ||= said.text;
    }
    return this._heard;
  }

  /** Does the next thing, if there is one to do. Whoever is told something else meanwhile listens first. */
  async follow(): Promise<void> {
    const heard = this._heard;
    const isTold = (await this._sees('talkCom')) || (await this._sees('hand'));
    const isSliding = await this._sees('pointHand');
    const hole = (await this._sees('arrow')) && (await this._game.find('GuideDlg/mid'));
    // Only now is it certain that all this belongs to what was heard.
    if ((await this.hears()) !== heard) return;
    if (isTold) await this._game.page.mouse.click(360, 640);
    else if (hole) await this._press(hole);
    else if (isSliding) await this._slide();
    else await this._digOn();
  }

  private async _sees(name: string): Promise<boolean> {
    return Boolean((await this._game.find(`GuideDlg/${name}`))?.visible);
  }

  private async _press({ x, y, width, height }: Place): Promise<void> {
    await this._game.page.mouse.click(x + width / 2, y + height / 2);
    // On a slow machine the next press would else meet what comes after, before anybody has heard of it.
    await this._game.pass(0.5);
  }

  /** To one side and, if that was the wrong one, to the other. */
  private async _slide(): Promise<void> {
    const { mouse } = this._game.page;
    const said = await this.hears();
    for (const [from, to] of [
      [200, 560],
      [560, 200],
    ]) {
      if ((await this.hears()) !== said) return;
      await mouse.move(from, 700);
      await mouse.down();
      await mouse.move(to, 700, { steps: 8 });
      await mouse.up();
      await this._game.pass(1);
    }
  }

  /** Waits for what comes next, leaves a habitat that was looked at, and picks up what the guide leaves to the player. */
  private async _digOn(): Promise<void> {
    // A stone that bursts, or a picture that still comes, is no silence yet.
    for (let patience = 0; patience < 3; patience += 1) {
      await this._game.pass(1.5);
      if (await this.hears()) return;
    }
    const close = await this._game.find('HabitatDlg/sys_closeButton');
    if (close?.touchable) return this._game.page.mouse.click(close.x + close.width / 2, close.y + close.height / 2);
    const board = await this._game.find('DigFragmentDlg/digArea');
    for (let cell = 0; board && cell < rows * columns; cell += 1) {
      if (await this.hears()) return;
      const x = board.x + (board.width * ((cell % columns) + 0.5)) / columns;
      const y = board.y + (board.height * (Math.floor(cell / columns) + 0.5)) / rows;
      await this._game.page.mouse.click(x, y);
    }
  }
}
