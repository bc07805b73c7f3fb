import { DlgBase } from '../../src/ui/DlgBase';

export type DialogClass = new () => DlgBase;

/** The game's own dialogs, wherever they stand. */
export async function* dialogClasses(): AsyncGenerator<DialogClass> {
  const modules = import.meta.glob([
    '../../src/{ui,park,visitors,dig,progression,battle,sidegames,social,shop,devtools}/**/*.ts',
    '!**/*.test.ts',
    '!**/*fixture.ts',
  ]);
  for (const load of Object.values(modules)) {
    for (const found of Object.values((await load()) as object)) {
      if (found?.prototype instanceof DlgBase && found.length === 0) yield found;
    }
  }
}
