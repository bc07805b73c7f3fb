import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the pages lie, with the world's files beside them. */
    builtPages: string;
  }
}

/** What tests load into a running page. */
const modules = ['tests/pages/journal', 'src/platform/Platform'];

/**
 * Once for all tests: the game as developers have it, and the pages of `tests/pages/`, in a few files each. From their sources
 * every start would load a thousand.
 */
export default async function buildPages(project: TestProject): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'pages-'));
  const pages = readdirSync('tests/pages').filter((name) => name.endsWith('.html'));
  const inputs = ['index.html', ...pages.map((name) => `tests/pages/${name}`)];
  await build({
    mode: 'development',
    logLevel: 'error',
    build: {
      outDir: folder,
      emptyOutDir: true,
      minify: false,
      license: false,
      reportCompressedSize: false,
      rolldownOptions: {
        input: Object.fromEntries([...inputs, ...modules].map((path) => [path, path])),
        preserveEntrySignatures: 'allow-extension',
        output: { entryFileNames: ({ name }) => (modules.includes(name) ? '[name].js' : 'assets/[name]-[hash].js') },
      },
    },
  });
  project.provide('builtPages', folder);
  return () => rmSync(folder, { recursive: true });
}
