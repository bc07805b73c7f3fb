import type { Game } from './game';

/** Pieces of a dig, and the stones over some of them: cell by cell, twice. */
const [rows, columns] = [6, 5];

/** A new player who does with a real mouse what the guides ask for, and nothing else. */
export class LedPlayer {
  constructor(private readonly _game: Game) {}

  /** What the guide says now; nothing while it waits. */
  hears(): Promise<string> {
    return this._game.page.evaluate(() => {
      const said = ['talkCom/talk', 'tip/desc'].map((text) => window.hand.find(`GuideDlg/${text}`));
      return said.find((text) => text?.visible)?.text ?? '';
    });
  }

  /** Does the next thing, if there is one to do. */
  async follow(): Promise<void> {
    const { _game: game } = this;
    const kind = await game.page.evaluate(() => {
      const shows = (name: string) => window.hand.find(`GuideDlg/${name}`)?.visible;
      if (shows('talkCom') || shows('hand')) return 'talk';
      return shows('arrow') ? 'press' : shows('pointHand') ? 'slide' : 'free';
    });
    if (kind === 'talk') await game.page.mouse.click(360, 640);
    else if (kind === 'press') await this._press();
    else if (kind === 'slide') await this._slide();
    else await this._digOn();
  }

  private async _press(): Promise<void> {
    const hole = await this._game.find('GuideDlg/mid');
    if (hole) await this._game.page.mouse.click(hole.x + hole.width / 2, hole.y + hole.height / 2);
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

  /** Waits for what comes next; where the guide lets the player pick up the rest alone, does that. */
  private async _digOn(): Promise<void> {
    await this._game.pass(1.5);
    const board = await this._game.find('DigFragmentDlg/digArea');
    for (let cell = 0; board && cell < rows * columns; cell += 1) {
      if (await this.hears()) return;
      const x = board.x + (board.width * ((cell % columns) + 0.5)) / columns;
      const y = board.y + (board.height * (Math.floor(cell / columns) + 0.5)) / rows;
      await this._game.page.mouse.click(x, y);
    }
  }
}
