import { build, type Rolldown } from 'vite';

/**
 * Makes pages of the project as developers have them, with the world's files beside them, but in a few files each: from their sources
 * every start would load a thousand.
 */
export async function buildPages(folder: string, paths: string[], more: Rolldown.RolldownOptions = {}): Promise<void> {
  // Without it vite builds what players get, also in this mode.
  process.env.NODE_ENV ??= 'development';
  await build({
    mode: 'development',
    logLevel: 'error',
    build: {
      outDir: folder,
      emptyOutDir: true,
      minify: false,
      license: false,
      reportCompressedSize: false,
      rolldownOptions: { input: Object.fromEntries(paths.map((path) => [path, path])), ...more },
    },
  });
}
