import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { keepBeginnings } from './tests/unit/keepBeginnings.ts';

const program = {
  /** As one file pixi loads four times as fast as with its many modules. */
  resolve: { alias: { 'pixi.js': fileURLToPath(new URL('node_modules/pixi.js/dist/pixi.mjs', import.meta.url)) } },
  plugins: [keepBeginnings],
};
const hosts = ['src/platform/**/*.test.ts'];

const unit = {
  include: ['{src,world,server,scripts,tests/unit}/**/*.test.ts'],
  environment: 'node' as const,
  // Under a second each when alone, and some seconds for a few; a crowded machine is ten times slower.
  testTimeout: 120_000,
  sequence: { groupOrder: 0 },
};

export default defineConfig({
  test: {
    // What the game says to its developers is of interest where a test fails.
    silent: 'passed-only',
    // What a process says while it ends may come too late to be heard. Nobody's test is at fault then.
    onUnhandledError: ({ message }) => !message?.endsWith('Closing rpc while "onUserConsoleLog" was pending'),
    // What has not changed since the last run need not be translated again.
    experimental: { fsModuleCache: true },
    projects: [
      {
        ...program,
        test: {
          ...unit,
          name: 'node',
          exclude: hosts,
          // One process takes many files: loading the game for each of them took most of the time.
          isolate: false,
          setupFiles: 'tests/unit/fresh.ts',
          globalSetup: 'tests/unit/makeWorld.ts',
        },
      },
      {
        ...program,
        // Whoever poses as a host leaves traces in the process.
        test: { ...unit, name: 'hosts', include: hosts },
      },
      {
        ...program,
        test: {
          name: 'play',
          include: ['tests/play/**/*.test.ts'],
          globalSetup: 'tests/play/buildPages.ts',
          environment: 'node',
          // Browsers that draw without a graphics card fill the machine, also with small pictures.
          sequence: { groupOrder: 1 },
          maxWorkers: 5,
          // Each thing is waited for by itself, and only a fault lets that take so long; a crowded machine needs it for all together.
          testTimeout: 900_000,
          hookTimeout: 300_000,
          // A crowded machine can lose a moment that a gesture needs; a fault of the game comes again.
          retry: process.env.CI ? 1 : 0,
        },
      },
    ],
  },
});
