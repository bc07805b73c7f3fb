import { execFileSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import type { Route } from 'playwright-core';
import { Trial } from '../server/Trial';
import { launchBrowser, visit } from './browser';
import { prepareWorld } from './world';

/**
 * What each file of bench/ offers; it runs in the page, where `gc()` forces a collection. Those in bench/played/ run outside and
 * play with a mouse; those in bench/published/, too, and have the built game in `dist/`.
 */
export interface Bench {
  /** One round: figures by name. What is to be compared is measured in the same round. Those in bench/played/ hear all `words`. */
  measure(words?: string[]): Promise<Record<string, number>>;
  /** Default 9. The first round warms up and does not count. */
  rounds?: number;
}

const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1];

/** Measures in a real browser and prints medians; the last line is JSON. Names choose among the files of bench/. */
export async function run(chosen: string[]): Promise<void> {
  await prepareWorld();
  const isChosen = (name: string) => chosen.length === 0 || chosen.includes(name);
  const results: Record<string, Record<string, number>> = {};
  const tell = (name: string, rounds: Record<string, number>[]) => {
    const figures = Object.keys(rounds[0]).map((key) => [key, median(rounds.map((round) => round[key]))] as const);
    results[name] = Object.fromEntries(figures);
    for (const [key, value] of figures) console.log(`${name}: ${key} ${Number(value.toPrecision(4))}`);
  };
  const server = await Trial.open();
  try {
    for (const name of namesIn('bench').filter(isChosen)) {
      tell(name, await measureIn(`${server.address}bench/page.html`, `/bench/${name}.ts`));
    }
  } finally {
    await server.close();
  }
  for (const name of namesIn('bench/played').filter(isChosen)) {
    tell(name, await repeat(await import(`../bench/played/${name}.ts`), chosen));
  }
  const published = namesIn('bench/published').filter(isChosen);
  // In a process of its own: this one has served the sources, and would build a game for developers.
  if (published.length > 0) execFileSync(process.execPath, ['scripts/run.mjs', 'build'], { stdio: 'inherit' });
  for (const name of published) tell(name, await repeat(await import(`../bench/published/${name}.ts`)));
  console.log(JSON.stringify(results));
}

const namesIn = (folder: string) =>
  readdirSync(folder)
    .filter((file) => file.endsWith('.ts'))
    .map((file) => file.slice(0, -3));

async function repeat({ measure, rounds = 9 }: Bench, words?: string[]): Promise<Record<string, number>[]> {
  const all: Record<string, number>[] = [];
  while (all.length < rounds) all.push(await measure(words));
  return all;
}

/** The clock of a page that is cut off from all others has steps of 5 microseconds; elsewhere it is twenty times coarser. */
async function cutOff(route: Route): Promise<void> {
  const response = await route.fetch();
  const headers = {
    ...response.headers(),
    'cross-origin-opener-policy': 'same-origin',
    'cross-origin-embedder-policy': 'require-corp',
  };
  await route.fulfill({ response, headers });
}

/** Each file gets a browser of its own, so that none finds the memory of another. */
async function measureIn(address: string, file: string): Promise<Record<string, number>[]> {
  const browser = await launchBrowser('--js-flags=--expose-gc', '--enable-precise-memory-info');
  try {
    const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    await page.context().grantPermissions(['local-network-access']);
    await page.route(address, cutOff);
    await visit(page, address);
    return await page.evaluate(async (path) => {
      const bench: Bench = await import(path);
      const all: Record<string, number>[] = [];
      for (let round = 0; round <= (bench.rounds ?? 9); round += 1) all.push(await bench.measure());
      return all.slice(1);
    }, file);
  } finally {
    await browser.close();
  }
}
