import { type SpawnOptions, spawn } from 'node:child_process';
import { needChromium } from './browser';
import { refusal } from './refusal';
import { prepareWorld } from './world';

/** Runs a program of the project's packages; answers whether it was content, and what it printed if it was not. */
function tool(name: string, args: string[], options: SpawnOptions = {}): Promise<{ ok: boolean; text: string }> {
  return new Promise((done) => {
    const windows = process.platform === 'win32';
    const program = spawn(`node_modules/.bin/${name}${windows ? '.cmd' : ''}`, args, { shell: windows, ...options });
    let text = '';
    program.stdout?.on('data', (part) => (text += part));
    program.stderr?.on('data', (part) => (text += part));
    program.on('close', (code) => done({ ok: code === 0, text }));
  });
}

/** Checks everything: the world is whole, types, lint and floors, then all tests in Node and in the browser. */
export async function run(args: string[]): Promise<void> {
  const browser = needChromium();
  const failed: string[] = [];
  const { missing } = await prepareWorld();
  if (missing.length > 0) failed.push('world');
  const checks = {
    types: tool('tsc', ['--noEmit', '-p', '.']),
    lint: tool('biome', ['check', '--error-on-warnings', '.']),
    floors: tool('tsx', ['scripts/run.mjs', 'floors']),
  };
  for (const [name, check] of Object.entries(checks)) {
    const { ok, text } = await check;
    console.log(ok ? `${name}: fine` : `${name}:\n${text}`);
    if (!ok) failed.push(name);
  }
  if (!process.env.TEST_DATABASE_URL) console.log('Left out: players in a database; TEST_DATABASE_URL may name one.');
  const env = { ...process.env, CHROMIUM: browser };
  const tests = await tool('vitest', ['run', '--reporter=./scripts/test/Progress.ts', ...args], {
    stdio: 'inherit',
    env,
  });
  if (!tests.ok) failed.push('tests');
  if (failed.length > 0) throw refusal(`Failed: ${failed.join(', ')}.`);
}
