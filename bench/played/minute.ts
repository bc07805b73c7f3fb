import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { CDPSession, Page } from 'playwright-core';
import { launchBrowser } from '../../scripts/browser';
import { buildPages } from '../../scripts/build/pages';
import { openPublished } from '../../server/published';
import { Trial } from '../../server/Trial';

/** A phone takes so many times longer than this machine. */
const slowness = 6;
const frame = 1000 / 60;
/** So many of the longest frames are told. */
const told = 25;

/** "wait" lets frames pass, "slide" turns to the next page of the park, "dig" taps a field; all others are pressed. */
const minute = `
wait 120, slide, slide, slide, slide, slide, slide,
MainDlg/bottomPanel/parkNavigateBtn, ParkNavigateDlg/list/1/n12, wait 60, park/store/0, StoreDlg/sys_closeButton,
MainDlg/missionBtn, MissionDlg/rightToggle, MissionDlg/sys_closeButton,
MainDlg/bottomPanel/parkNavigateBtn, ParkNavigateDlg/list/0/vorn2, wait 60,
park/habitat/1, HabitatDlg/mergeCom/mergeBtn, MergeMessageDlg/sys_closeButton, HabitatDlg/sys_closeButton,
MainDlg/bottomPanel/vornChooseBtn, VornChooseDlg/leftToggle, VornChooseDlg/sys_closeButton,
MainDlg/bottomPanel/digBtn, LedgeChooseDlg/area/Ledge1/digBtn, wait 60, dig 1 1, dig 4 1, dig 1 3, dig 2 0, dig 3 4, dig 5 2,
dig 5 4, dig 1 1, dig 4 1, DigFragmentDlg/confirmBtn, DigEndDlg/returnBtn,
MainDlg/bottomPanel/dailyPlayBtn, DailyPlayDlg/funcList/3, ChapterChooseDlg/list/0, BattleDlg/bottomPart/chooseBtn,
BattleDlg/bottomPart/startBtn, wait 400, LevelEndDlg/getBtn, wait 60, BattleDlg/bottomPart/backBtn,
MainDlg/bottomPanel/dailyPlayBtn, DailyPlayDlg/funcList/0, KnockEggDlg/sys_closeButton,
MainDlg/bottomPanel/dailyPlayBtn, DailyPlayDlg/funcList/1, FishingChooseDlg/sys_closeButton,
MainDlg/bottomPanel/dailyPlayBtn, DailyPlayDlg/funcList/2, ExploreDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/sevenDayBtn, SevenDayLoginDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/collectionBtn, CollectionDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/talentBtn, TalentDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/shopBtn, ShopDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/mailBtn, MailDlg/sys_closeButton,
MainDlg/bottomPanel/moreListBtn, MoreListDlg/moreListCom/moreList/settingBtn, SettingDlg/sys_closeButton`;

/** So long one looks at what a press has brought, in frames. */
const look = 45;

declare global {
  /** Lets frames go by. */
  var framesPass: (count: number) => Promise<void>;
}

/**
 * A minute of play that opens each screen for the first time, with a real mouse: how many frames would miss their moment on a
 * phone, and how many by the game's own functions, without what the browser does around them. The longest are printed with what
 * was done and where their time went. Others on the machine empty its caches: compare versions in turns.
 * "complete" beside the name of the bench plays in a park that is full.
 *
 * One long collection of garbage isn't the game's: Chromium packs the memory of a page that has been calm for eight seconds.
 */
export async function measure(words: string[]): Promise<Record<string, number>> {
  const folder = mkdtempSync(join(tmpdir(), 'minute-'));
  // Players have it in a few files: a thousand would fill the memory, and make collections of garbage longer.
  await buildPages(folder, ['index.html']);
  const server = await Trial.open({}, openPublished(folder));
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    await page.addInitScript(prepare, { frame, slowness });
    await page.goto(`${server.address}play/${words.includes('complete') ? 'complete' : 'adventurer'}`);
    await page.waitForFunction('window.ready', null, { timeout: 120_000, polling: 500 });
    const recording = await Recording.start(
      await browser.newBrowserCDPSession(),
      await page.context().newCDPSession(page),
    );
    for (const deed of minute.split(',')) await carryOut(page, deed.trim());
    const { frames, profile } = await recording.end();
    const missed = frames
      .filter(({ ms }) => ms > frame)
      .map(({ ms, deed, tasks }) => ({ deed, ms, spent: readSpent(profile, tasks) }))
      .map((one) => ({ ...one, own: one.ms * ownPart(profile, one.spent) }))
      .sort((one, other) => other.own - one.own);
    for (const { ms, own, deed, spent } of missed.slice(0, told)) {
      console.log(`${own.toFixed(0)} of ${ms.toFixed(0)} ms, ${deed}: ${findCause(profile, spent)}`);
    }
    return {
      frames: frames.length,
      'frames missed': missed.length,
      'frames missed by the game alone': missed.filter(({ own }) => own > frame).length,
      'ms of the longest': missed[0]?.own ?? 0,
    };
  } finally {
    await browser.close();
    await server.close();
    rmSync(folder, { recursive: true });
  }
}

export const rounds = 1;

/**
 * In the page, before the game: letters are as fine as on a phone, but no pixel is filled, which takes this machine longer
 * than all else. Each frame is one of 1/60 s, however late it comes, and who looks how long his work takes sees a phone's time.
 */
function prepare({ frame, slowness }: { frame: number; slowness: number }): void {
  Object.defineProperty(window, 'devicePixelRatio', { value: 3 });
  const now = performance.now.bind(performance);
  performance.now = () => slowness * now();
  const { getContext } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, ...kind: unknown[]) {
    const context = Reflect.apply(getContext, this, kind);
    if (context instanceof WebGL2RenderingContext) context.enable(context.RASTERIZER_DISCARD);
    return context;
  } as typeof getContext;
  const request = window.requestAnimationFrame.bind(window);
  const waits = new Map<() => void, number>();
  let frames = 0;
  window.requestAnimationFrame = (draw) =>
    request(() => {
      frames += 1;
      for (const [done, end] of waits) if (frames >= end && waits.delete(done)) done();
      draw(frames * frame);
    });
  window.framesPass = (count) => new Promise((done) => waits.set(done, frames + count));
}

const pass = (page: Page, frames: number) => page.evaluate((count) => framesPass(count), frames);

async function carryOut(page: Page, deed: string): Promise<void> {
  await page.evaluate((name) => void performance.mark(`deed ${name}`), deed);
  const [what, ...numbers] = deed.split(' ');
  const [row, column] = numbers.map(Number);
  if (what === 'wait') await pass(page, row);
  else if (what === 'slide') await slide(page);
  else if (what === 'dig') await dig(page, row, column);
  else await press(page, what);
}

async function slide(page: Page): Promise<void> {
  await page.mouse.move(330, 420);
  await page.mouse.down();
  for (let x = 300; x > 50; x -= 50) {
    await page.mouse.move(x, 420);
    await pass(page, 1);
  }
  await page.mouse.up();
  await pass(page, look);
}

async function dig(page: Page, row: number, column: number): Promise<void> {
  const { x, y, width } = (await page.evaluate(() => window.hand.find('DigFragmentDlg/digArea')))!;
  await page.mouse.click(x + ((column + 0.5) * width) / 5, y + ((row + 0.5) * width) / 5);
  await pass(page, look);
}

async function press(page: Page, path: string): Promise<void> {
  let before = '';
  for (let tries = 0; tries < 120; tries += 1) {
    const place = await page.evaluate((wanted) => {
      performance.mark('question');
      return window.hand.find(wanted);
    }, path);
    const { x, y, width, height } = place ?? { x: 0, y: 0, width: 0, height: 0 };
    const middle = [x + width / 2, y + height / 2] as const;
    const seen = place?.touchable ? String(middle.map(Math.round)) : '';
    // The mouse would miss what still moves; what only throbs stays in its place.
    if (seen && seen === before) {
      await page.mouse.click(...middle);
      return pass(page, look);
    }
    before = seen;
    await pass(page, 5);
  }
  throw new Error(`There is no ${path} in ${await page.evaluate(() => window.hand.open())}.`);
}

/** Something that the browser has noted down. Times are microseconds. */
interface Note {
  name: string;
  pid: number;
  tid: number;
  ts: number;
  /** How long it took by the clock, and how long the thread has worked on it. */
  dur?: number;
  tdur?: number;
}

interface Frame {
  deed: string;
  tasks: Note[];
  ms: number;
}

interface Profile {
  nodes: { id: number; callFrame: { functionName: string }; children?: number[] }[];
  startTime: number;
  samples?: number[];
  timeDeltas?: number[];
}

/** What the page's thread does from one frame to the next. Its own time counts, which others on the machine don't lengthen. */
class Recording {
  private readonly _notes: Note[] = [];

  private constructor(
    private readonly _browser: CDPSession,
    private readonly _page: CDPSession,
  ) {}

  static async start(browser: CDPSession, page: CDPSession): Promise<Recording> {
    const recording = new Recording(browser, page);
    browser.on('Tracing.dataCollected', ({ value }) => recording._notes.push(...(value as never as Note[])));
    const includedCategories = ['blink.user_timing', 'devtools.timeline', 'disabled-by-default-devtools.timeline'];
    await browser.send('Tracing.start', { traceConfig: { includedCategories } });
    await page.send('Profiler.enable');
    await page.send('Profiler.setSamplingInterval', { interval: 1000 });
    await page.send('Profiler.start');
    return recording;
  }

  async end(): Promise<{ frames: Frame[]; profile: Profile }> {
    const { profile } = await this._page.send('Profiler.stop');
    const ended = new Promise((done) => this._browser.once('Tracing.tracingComplete', done));
    await this._browser.send('Tracing.end');
    await ended;
    const { pid, tid } = this._notes.find(({ name }) => name === 'FireAnimationFrame')!;
    const notes = this._notes.filter((note) => note.pid === pid && note.tid === tid);
    return { frames: readFrames(notes.sort((one, other) => one.ts - other.ts)), profile };
  }
}

/** A frame begins with the task that draws it, and has all others up to the next one; the bench's own questions don't count. */
function readFrames(notes: Note[]): Frame[] {
  const frames: Frame[] = [{ deed: '', tasks: [], ms: 0 }];
  let deed = '';
  for (const { name, ...note } of notes) {
    const { tasks } = frames.at(-1)!;
    if (name === 'RunTask') tasks.push({ name, ...note });
    else if (name === 'FireAnimationFrame') frames.push({ deed, tasks: tasks.splice(-1), ms: 0 });
    else if (name === 'question') tasks.pop();
    else if (name.startsWith('deed ')) {
      deed = name.slice(5);
      tasks.pop();
    }
  }
  for (const frame of frames) frame.ms = (slowness * frame.tasks.reduce((sum, { tdur = 0 }) => sum + tdur, 0)) / 1000;
  // Before the first deed the recording itself begins, and in the last frame it ends.
  return frames.slice(0, -1).filter((frame) => frame.deed);
}

/**
 * How often each function was found at work during some tasks, by its node, without those that it called. How long is between two
 * looks doesn't count: others may have had the processor meanwhile.
 */
function readSpent({ samples = [], timeDeltas = [], startTime }: Profile, tasks: Note[]): Map<number, number> {
  const spent = new Map<number, number>();
  let [time, at] = [startTime, 0];
  samples.forEach((id, i) => {
    time += timeDeltas[i];
    while (tasks[at] && time > tasks[at].ts + (tasks[at].dur ?? 0)) at += 1;
    if (tasks[at] && time >= tasks[at].ts) spent.set(id, (spent.get(id) ?? 0) + 1);
  });
  return spent;
}

const sum = (values: Iterable<number>) => [...values].reduce((all, value) => all + value, 0);

/** What the browser does by itself stands under "(program)". */
function ownPart({ nodes }: Profile, spent: Map<number, number>): number {
  const outside = nodes.filter(({ callFrame }) => callFrame.functionName === '(program)').map(({ id }) => id);
  return 1 - sum(outside.map((id) => spent.get(id) ?? 0)) / (sum(spent.values()) || 1);
}

/** The functions in which more than half of the time went, each called by the one before. */
function findCause({ nodes }: Profile, spent: Map<number, number>): string {
  const callers = new Map(nodes.flatMap(({ id, children = [] }) => children.map((child) => [child, id] as const)));
  const names = new Map(nodes.map(({ id, callFrame }) => [id, callFrame.functionName]));
  const below = new Map<number, number>();
  for (const [id, time] of spent) {
    for (let node: number | undefined = id; node; node = callers.get(node)) {
      below.set(node, (below.get(node) ?? 0) + time);
    }
  }
  const half = sum(spent.values()) / 2;
  return [...below]
    .filter(([, time]) => time > half)
    .map(([id]) => id)
    .sort((a, b) => a - b)
    .map((id) => names.get(id))
    .filter((name) => name && name !== '(root)')
    .join(' > ');
}
