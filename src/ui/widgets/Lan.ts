import type { UIPackage } from '../../kit/UIPackage';

/** One text of the program and what it is in the player's language. */
interface LanguageRow {
  key: string;
  value: string;
}

/** The language table behind all texts that the player reads. Without one, every text shows as it is written. */
export class Lan {
  private static _texts: Map<string, string> | null = null;
  private static _ui: UIPackage | null = null;

  static setLanPackage(rows: LanguageRow[] | null | undefined, ui: UIPackage | null = null): void {
    Lan._texts = rows ? new Map(rows.map(({ key, value }) => [key, value])) : null;
    Lan._ui = ui;
  }

  /** The package with the pictures of that language. */
  static get ui(): UIPackage | null {
    return Lan._ui;
  }

  static translate(text: string): string {
    return Lan._texts?.get(text) || text;
  }
}
