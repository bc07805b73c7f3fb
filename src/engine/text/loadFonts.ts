import type { FontTable } from '../../../world/format/font';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { fontFiles } from '../host/fontFiles';
import { loader } from '../load/Loader';
import { stage } from '../tree/Stage';
import { setFontWidths } from './fonts';
import { renewLetters } from './paint';

const millisecondsUntilRetry = 5000;

/** Fetches the game's fonts and their widths. Texts that are shown already take them on; the handler runs in any case. */
export function loadFonts(done: Handler | null = null): void {
  const use = (table: FontTable | null) => {
    if (!table) {
      frameClock.later(millisecondsUntilRetry, () => loadFonts());
      done?.run();
      return;
    }
    for (const [face, widths] of Object.entries(table.widths)) setFontWidths(face, widths);
    const files = table.files.map((file) => ({ ...file, file: loader.formatUrl(file.file) }));
    fontFiles.add(
      files,
      () => renewLetters(stage),
      () => done?.run(),
    );
  };
  loader.load('fonts/widths.json', Handler.create(null, use), 'json');
}
