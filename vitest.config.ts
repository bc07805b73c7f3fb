import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'node',
          include: ['{src,world,server,scripts}/**/*.test.ts'],
          environment: 'node',
          // Under a second each when alone; a crowded machine is ten times slower.
          testTimeout: 30_000,
          sequence: { groupOrder: 0 },
        },
      },
      {
        test: {
          name: 'play',
          include: ['tests/play/**/*.test.ts'],
          environment: 'node',
          // Two browsers that draw without a graphics card fill the machine.
          sequence: { groupOrder: 1 },
          maxWorkers: 2,
          testTimeout: 120_000,
          hookTimeout: 120_000,
          // A crowded machine can lose a moment that a gesture needs; a fault of the game comes again.
          retry: process.env.CI ? 1 : 0,
        },
      },
    ],
  },
});
