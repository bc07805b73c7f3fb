import { build } from 'vite';
import { refusal } from './refusal';
import { prepareWorld } from './world';

/** Makes the static web game in dist/, which any web server can serve from any folder, and the package for mini-game hosts. */
export async function run(): Promise<void> {
  const { missing } = await prepareWorld({ published: true });
  if (missing.length > 0) throw refusal('The game is not published with placeholders in it.');
  await build({ logLevel: 'warn' });
  console.log('The game lies in dist/.');
  await buildPackage('build/wx');
  console.log('The package for mini-game hosts lies in build/wx/.');
}

/**
 * The game for a host without a page: one script with the world's files beside it. It finds out by itself which host runs it.
 * Files come from the package, unless VITE_RESOURCES names a server that has them.
 */
export async function buildPackage(outDir: string, input = 'src/mainPageless.ts'): Promise<void> {
  await build({
    logLevel: 'warn',
    define: { 'import.meta.env.VITE_RESOURCES': JSON.stringify(process.env.VITE_RESOURCES ?? '') },
    build: {
      target: ['es2022', 'safari15'],
      modulePreload: false,
      outDir,
      emptyOutDir: true,
      rolldownOptions: {
        // Only code that looks for a page's modules asks for it.
        checks: { emptyImportMeta: false },
        input,
        output: { format: 'iife', entryFileNames: 'park.js', codeSplitting: false },
      },
    },
  });
}
