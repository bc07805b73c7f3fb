import { writeFileSync } from 'node:fs';

export interface Picture {
  /** Of the screen and of its file. */
  name: string;
  /** CSS pixels at which it is as large as on a phone. */
  width: number;
  /** What its code looked for in vain. */
  misses: string[];
}

const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

const figure = ({ name, width, misses }: Picture) => `
  <figure style="width:${width}px">
    <img src="${encodeURIComponent(name)}.png" width="${width}" loading="lazy">
    <figcaption>${escapeHtml(name)}</figcaption>
    ${misses.map((miss) => `<p>${escapeHtml(miss)}</p>`).join('')}
  </figure>`;

/** All pictures on one page, each as large as on a phone. */
export function writeCatalogue(folder: string, pictures: Picture[]): void {
  writeFileSync(
    `${folder}/index.html`,
    `<!doctype html>
<meta charset="utf-8">
<title>Gallery</title>
<style>
  body { margin: 24px; background: #fff4dc; color: #4a2a38; font: 16px sans-serif; }
  main { display: flex; flex-wrap: wrap; gap: 24px; align-items: start; }
  figure { margin: 0; }
  figcaption { font-weight: bold; }
  p { margin: 4px 0; color: #b0213a; overflow-wrap: anywhere; }
</style>
<main>${pictures.map(figure).join('')}
</main>
`,
  );
}
