/*
 * Builds a foldable box of buttons on the page and uses it to answer a host's questions by hand. A
 * question with a preset end is answered at once; another is queued in the row of its matter until
 * a press takes the oldest from there. Presets live in the session storage, so they outlast a
 * reload of the page. Rows are made once, in the constructor, and asking and pressing both redraw
 * the row they touched.
 */
import { type Director, type EndOf, type Matter, matters } from './Director';
import styles from './panel.css?inline';

/**
 * The keys beside `title` must match the ends in `matters`: they are looked up by name at run
 * time, and a missing one leaves its button without a label.
 */
const texts = {
  login: { title: '登录', ok: '成功', failed: '失败' },
  video: { title: '激励视频', watched: '看完', closed: '中途关闭', none: '没有视频' },
  share: { title: '分享', sent: '发给好友', back: '马上回来', cancelled: '取消' },
  confirm: { title: '确认框', yes: '确定', no: '取消' },
} as const;

const storageKey = 'standin';

interface Row {
  box: HTMLFieldSetElement;
  legend: HTMLLegendElement;
  buttons: Map<string, HTMLButtonElement>;
  /** What has happened and waits for its end. */
  waiting: { about: string; done: (end: never) => void }[];
}

/**
 * Lets whoever tries the game decide how things end at the host. A press ends what waits; when nothing does, it sets how all
 * of that kind will end from now on, or takes that back.
 */
export class Panel implements Director {
  private readonly _rows = new Map<Matter, Row>();
  /**
   * An empty string, like a missing entry, means that the player is asked.
   */
  private readonly _fixed: { [matter in Matter]?: string };
  private readonly _box = document.createElement('details');
  /** Whether it has opened by itself, and gets out of the way when nothing waits any more. */
  private _folds = false;

  constructor(host: string, kinds: readonly Matter[], tellVisible: (visible: boolean) => void) {
    // Stored values come last and so win over the default. A login preset taken back is stored as
    // '' and stays off after a reload, where a deleted key would bring 'ok' back.
    this._fixed = { login: 'ok', ...JSON.parse(sessionStorage.getItem(storageKey) ?? '{}') };
    this._box.className = 'standin-panel';
    this._box.append(Object.assign(document.createElement('summary'), { textContent: host }));
    for (const matter of kinds) this._addRow(matter);
    this._box.append(awayButton(tellVisible));
    document.head.append(Object.assign(document.createElement('style'), { textContent: styles }));
    // Has to be in the page before its `offsetWidth` is read below, since a detached element
    // measures 0.
    document.body.append(this._box);
    // Beside the game, where there is room.
    this._box.open =
      innerWidth - document.getElementById('game')!.getBoundingClientRect().right > this._box.offsetWidth;
  }

  decide<M extends Matter>(matter: M, about: string, done: (end: EndOf<M>) => void): void {
    const fixed = this._fixed[matter];
    if (fixed) {
      done(fixed as EndOf<M>);
      return;
    }
    this._rows.get(matter)?.waiting.push({ about, done });
    // Remembers only a panel that was closed when asked. A second question finds it open already,
    // and `||=` keeps the true of the first.
    this._folds ||= !this._box.open;
    this._box.open = true;
    this._show(matter);
  }

  /** Shows something of the host's that the game can't show. */
  addView(title: string, ...elements: HTMLElement[]): void {
    const box = document.createElement('fieldset');
    box.append(Object.assign(document.createElement('legend'), { textContent: title }), ...elements);
    this._box.append(box);
  }

  private _addRow(matter: Matter): void {
    const box = document.createElement('fieldset');
    const legend = document.createElement('legend');
    box.dataset.matter = matter;
    box.append(legend);
    const buttons = new Map<string, HTMLButtonElement>();
    for (const end of matters[matter]) {
      const button = document.createElement('button');
      button.textContent = Reflect.get(texts[matter], end);
      button.onclick = () => this._press(matter, end);
      buttons.set(end, button);
      box.append(button);
    }
    this._rows.set(matter, { box, legend, buttons, waiting: [] });
    this._box.append(box);
    this._show(matter);
  }

  private _press(matter: Matter, end: string): void {
    // Oldest first, which is also the one the legend shows.
    const next = this._rows.get(matter)!.waiting.shift();
    if (!next) {
      // Pressing 'closed' twice with no video waiting sets 'closed' and then ''.
      this._fixed[matter] = this._fixed[matter] === end ? '' : end;
      sessionStorage.setItem(storageKey, JSON.stringify(this._fixed));
    }
    this._show(matter);
    if (this._folds && ![...this._rows.values()].some(({ waiting }) => waiting.length)) {
      this._folds = false;
      this._box.open = false;
    }
    // Comes last because `done` may ask the next question at once, which then finds the panel
    // folded and opens it again.
    next?.done(end as never);
  }

  private _show(matter: Matter): void {
    const { box, legend, buttons, waiting } = this._rows.get(matter)!;
    const { title } = texts[matter];
    legend.textContent = waiting.length ? `${title}：${waiting[0].about}` : title;
    box.classList.toggle('waiting', waiting.length > 0);
    for (const [end, button] of buttons) button.ariaPressed = String(this._fixed[matter] === end);
  }
}

function awayButton(tellVisible: (visible: boolean) => void): HTMLElement {
  const box = document.createElement('fieldset');
  const button = document.createElement('button');
  let isAway = false;
  const show = () => {
    button.textContent = isAway ? '回到游戏' : '离开游戏';
  };
  button.onclick = () => {
    // Flipped before telling, so the first press passes false and the second true.
    isAway = !isAway;
    tellVisible(!isAway);
    show();
  };
  show();
  box.append(button);
  return box;
}
