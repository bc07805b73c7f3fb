import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { buildPages } from '../../scripts/build/pages';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the pages lie, with the world's files beside them. */
    builtPages: string;
  }
}

/** What tests load into a running page. */
const modules = [
  'tests/pages/journal',
  'src/foundation/FrameClock',
  'src/platform/Platform',
  'src/engine/host/BrowserVoice',
  'src/engine/host/roundOff',
];

/** Once for all tests: the game as developers have it, and the pages of `tests/pages/`. */
export default async function provideBuiltPages(project: TestProject): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'pages-'));
  const pages = readdirSync('tests/pages').filter((name) => name.endsWith('.html'));
  await buildPages(folder, ['index.html', ...pages.map((name) => `tests/pages/${name}`), ...modules], {
    preserveEntrySignatures: 'allow-extension',
    output: { entryFileNames: ({ name }) => (modules.includes(name) ? '[name].js' : 'assets/[name]-[hash].js') },
  });
  project.provide('builtPages', folder);
  return () => rmSync(folder, { recursive: true });
}
