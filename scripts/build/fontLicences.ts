import { appendFile, readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';

/** The build notes what the code's packages ask for; the fonts come by another way, with a text beside them. */
export async function addFontLicences(file: string): Promise<void> {
  const texts = (await readdir('world/fonts')).filter((name) => name.endsWith('.txt')).sort();
  for (const name of texts) {
    const text = await readFile(join('world/fonts', name), 'utf8');
    await appendFile(file, `\n## ${name.replace('.txt', '')}\n\n${text.trim()}\n`);
  }
}
