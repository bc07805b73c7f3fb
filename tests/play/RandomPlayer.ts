import { seededDice } from '../../src/foundation/random';
import { Books } from './Books';
import type { Game } from './Game';

type Seen = 'complaints' | 'state' | 'open' | 'find' | 'buttons' | 'keepJournal' | 'readJournal';
type Done = 'start' | 'crash' | 'pass' | 'click';

/** What it takes to play: a page with the game, or the game without one. */
export interface Played extends Pick<Game, Seen | Done> {
  readonly server: Pick<Game['server'], 'start' | 'stop'>;
  readonly page: { readonly mouse: Pick<Game['page']['mouse'], 'click' | 'dblclick' | 'move' | 'down' | 'up'> };
}

/** What the game may say while its server is away. */
const ofTheLink = /^Failed to load resource: net::|^WebSocket connection|^socket /;

const cellsOf = (door: string, list: string, count: number) =>
  Array.from({ length: count }, (_, i) => [`MainDlg/bottomPanel/${door}`, `${list}/${i}`]);
const sideGames = cellsOf('dailyPlayBtn', 'DailyPlayDlg/funcList', 5);

/** What players come back for: the buttons on the way there. */
const goals = [
  ['MainDlg/missionBtn'],
  ['MainDlg/bottomPanel/digBtn', 'LedgeChooseDlg/area/Ledge1/digBtn'],
  ...sideGames,
  [...sideGames[0], 'FishingChooseDlg/btn1', 'FishingEntryDlg/fishingBtn'],
  [...sideGames[3], 'ChapterChooseDlg/list/0', 'BattleDlg/bottomPart/chooseBtn', 'BattleDlg/bottomPart/startBtn'],
  ...cellsOf('moreListBtn', 'MoreListDlg/moreListCom/moreList', 8),
];

/** Plays without a plan: presses this and that, loses the page or the server, and always checks the books. */
export class RandomPlayer {
  /** What has been done, for whoever wants to know how it came to that. */
  readonly diary: string[] = [];
  /** How often each button was pressed: what is new is more tempting. */
  private readonly _pressed = new Map<string, number>();
  private readonly _books: Books;
  private readonly _dice: () => number;

  constructor(
    private readonly _game: Played,
    seed: number,
  ) {
    this._dice = seededDice(seed);
    this._books = new Books(_game);
  }

  /** Until so many minutes of the game have gone by. */
  async play(minutes: number): Promise<void> {
    await this._openPark();
    const { time } = await this._game.state();
    while ((await this._game.state()).time < time + minutes * 60) {
      await this._act();
      await this._books.check();
      const complaints = this._game.complaints.filter((text) => !ofTheLink.test(text));
      if (complaints.length) throw new Error(complaints.join('\n'));
    }
  }

  /** What a player does, and what may happen to a player, with how often it does. */
  private readonly _deeds: [weight: number, name: string, deed: () => Promise<unknown>][] = [
    [60, 'taps', () => this._tap()],
    [6, 'holds', () => this._tap(300 + this._below(1500))],
    [4, 'taps twice', async () => this._game.page.mouse.dblclick(...(await this._aim()))],
    [3, 'combs the screen', () => this._comb()],
    [12, 'drags', () => this._drag()],
    [10, 'waits', () => this._game.pass(this._below(40))],
    [2, 'comes back', () => this._comeBack()],
    [1, 'loses the page', () => this._game.crash().then(() => this._comeBack())],
    [2, 'loses the server', () => this._loseServer()],
  ];

  private async _act(): Promise<void> {
    let left = this._below(this._deeds.reduce((sum, [weight]) => sum + weight, 0));
    const [, name, deed] = this._deeds.find(([weight]) => {
      left -= weight;
      return left < 0;
    })!;
    this.diary.push(`- ${name}`);
    await deed();
  }

  /** Before the books begin: they have no measure for what the gate brings when it opens for the first time. */
  private async _openPark(): Promise<void> {
    await this._game.start();
    await this._game.click('park/gate');
    await this._game.pass(1);
    if ((await this._game.open()).includes('TicketOpenDlg')) await this._game.click('TicketOpenDlg/openBtn');
    await this._game.pass(2);
    await this._books.open();
  }

  private async _start(): Promise<void> {
    await this._game.start();
    await this._books.open();
  }

  /** For something that may be closed today. */
  private async _comeBack(): Promise<void> {
    await this._start();
    for (const button of goals[this._below(goals.length)]) {
      await this._game.pass(1);
      const place = await this._game.find(button);
      if (!place?.touchable) return;
      this.diary.push(button);
      await this._game.page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
    }
  }

  private async _tap(delay = 0): Promise<void> {
    await this._game.page.mouse.click(...(await this._aim()), { delay });
  }

  /** Taps place by place, as one digs. */
  private async _comb(): Promise<void> {
    const [left, top] = [this._below(120), this._below(120)];
    for (let y = top; y < 1280; y += 120) {
      for (let x = left; x < 720; x += 120) await this._game.page.mouse.click(x, y);
    }
  }

  private async _drag(): Promise<void> {
    const { mouse } = this._game.page;
    await mouse.move(...(await this._aim()));
    await mouse.down();
    await mouse.move(this._below(720), this._below(1280), { steps: 1 + this._below(10) });
    await mouse.up();
  }

  private async _loseServer(): Promise<void> {
    await this._game.server.stop();
    for (let taps = this._below(8); taps > 0; taps -= 1) await this._tap();
    await this._game.server.start();
  }

  /** Somewhere on the page, most often on something that answers. */
  private async _aim(): Promise<[x: number, y: number]> {
    const buttons = this._dice() < 0.8 ? await this._game.buttons() : [];
    if (!buttons.length) return [this._below(720), this._below(1280)];
    const [{ name, x, y, width, height }] = buttons
      .map((button) => ({ ...button, boredom: (this._pressed.get(button.name) ?? 0) + this._below(3) }))
      .sort((one, other) => one.boredom - other.boredom);
    this._pressed.set(name, (this._pressed.get(name) ?? 0) + 1);
    this.diary.push(name);
    return [x + width / 2, y + height / 2];
  }

  private _below(limit: number): number {
    return Math.floor(this._dice() * limit);
  }
}
