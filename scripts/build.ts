import { appendFile, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import { build } from 'vite';
import { licences } from '../vite.config';
import { refusal } from './refusal';
import { prepareWorld } from './world';

/** Makes the static web game in dist/, which any web server can serve from any folder, and the package for mini-game hosts. */
export async function run(): Promise<void> {
  const { missing } = await prepareWorld({ published: true });
  if (missing.length > 0) throw refusal('The game is not published with placeholders in it.');
  await build({ logLevel: 'warn' });
  await addFontLicences('dist');
  await squeeze('dist');
  console.log('The game lies in dist/.');
  await buildPackage('build/wx');
  await addFontLicences('build/wx');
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

/** The build notes what the code's packages ask for; the fonts come by another way. */
async function addFontLicences(folder: string): Promise<void> {
  const { dependencies, devDependencies } = JSON.parse(await readFile('package.json', 'utf8'));
  for (const name of Object.keys({ ...dependencies, ...devDependencies })) {
    if (!name.startsWith('@fontsource/')) continue;
    const text = await readFile(join('node_modules', name, 'LICENSE'), 'utf8');
    await appendFile(join(folder, licences), `\n## ${name}\n\n${text.trim()}\n`);
  }
}

const unpacked = /\.(html|js|json|obj|wav|md)$/;

/** Packs files once for all who will ask for them; any web server that is told so takes the copies beside them. */
async function squeeze(folder: string): Promise<void> {
  const pack = async (path: string) => {
    const bytes = await readFile(path);
    const copies = { br: await promisify(brotliCompress)(bytes), gz: await promisify(gzip)(bytes, { level: 9 }) };
    for (const [ending, copy] of Object.entries(copies)) {
      if (copy.length < bytes.length * 0.9) await writeFile(`${path}.${ending}`, copy);
    }
  };
  const paths = (await readdir(folder, { recursive: true })).filter((path) => unpacked.test(path));
  await Promise.all(paths.map((path) => pack(join(folder, path))));
}
