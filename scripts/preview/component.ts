/*
 * Draws a component of the world's screens as HTML, without the game. drawComponent settles which
 * pages its controllers show, layOut places the children, and several passes then put in states,
 * selection, titles and fill before drawChild writes each child out. For a component inside, a
 * loader that shows one or a list's cells, this leads back to drawComponent. On the way two shared
 * stores fill up: `complaints` with what is wrong, and `tints` with the colour filters that the
 * finished page needs.
 */
import type {
  ChildBase,
  ChildDef,
  ComponentChild,
  ComponentDef,
  FollowDef,
  ImageChild,
  ListChild,
  LoaderChild,
  Look,
  PackageDef,
  TextStyle,
} from '../../world/format/screen';
import { faultsOf, findComponent } from '../../world/screens/check';
import { packages, samples } from '../../world/screens/index';
import type { ScreenState } from '../../world/screens/states';
import { findPicture, pixelUrl } from './art';

/** What a component is to show: page by controller, and what code would set, for itself and, as "child/controller", for those inside. */
export type Pages = ScreenState;

interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/**
 * A child whose place and size are settled; before layOut both may be missing or follow from
 * something else.
 */
type Placed = ChildDef & Rect;

/** What is wrong with the screens that were drawn. */
export const complaints = new Set<string>();

/**
 * The ampersand goes first, or the entities made by the other steps would be escaped again.
 */
const escapeHtml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/"/g, '&quot;').replace(/\n/g, '<br>');

const known = [...packages, ...samples];

export function componentAt(address: string): ReturnType<typeof findComponent> {
  return findComponent(address.startsWith('ui://') ? address : `ui://${address}`, known);
}

/** The page that a controller of the component shows. */
function pageOf(def: ComponentDef, controller: string, pages: Pages): { index: number; name: string } {
  const found = def.controllers?.find((one) => one.name === controller);
  // A controller that the component doesn't have counts as page 0 without a name, so looks that
  // depend on it still get an answer.
  if (!found) return { index: 0, name: '' };
  const wanted = (pages[controller] ?? found.page ?? 0) as string | number;
  // A page is asked for by name or by number. With the pages left and right, "right" is no. 1; "1"
  // is no name and is read as a number, also no. 1; a word that is neither ends at page 0.
  const named = typeof wanted === 'string' ? found.pages.indexOf(wanted) : -1;
  const index = named < 0 ? Number(wanted) || 0 : named;
  return { index, name: found.pages[index] };
}

/** The child with everything that the shown pages give it. */
function onPage(def: ComponentDef, child: ChildDef, pages: Pages): ChildDef {
  // The looks are applied in their order, each on the result of those before, so a later one wins.
  // The child itself isn't changed, as it belongs to the shared definition.
  let result = child;
  for (const look of child.pages ?? []) {
    const page = pageOf(def, look.controller, pages);
    // A look can only hide here: with several of them, the child needs to be allowed by each.
    if (look.show && !look.show.some((one) => one === page.index || one === page.name)) {
      result = { ...result, visible: false };
    }
    // The page's name comes before its number, and "default" serves pages that have neither.
    const set: Look | undefined = look.set?.[page.name] ?? look.set?.[String(page.index)] ?? look.set?.['default'];
    if (!set) continue;
    // These have other names in the child than in a look: a text is the title of a component, an
    // icon is the url of a loader, and fontSize is `size`. The rest can be copied as it is.
    const { text, icon, fontSize, scaleX, scaleY, ...plain } = set;
    result = { ...result, ...plain } as ChildDef;
    // Replaces the child's own scale entirely: an axis that the look leaves out becomes 1.
    if (scaleX !== undefined || scaleY !== undefined) result = { ...result, scale: [scaleX ?? 1, scaleY ?? 1] };
    if (text !== undefined)
      result = { ...result, ...(child.type === 'component' ? { title: text } : { text }) } as ChildDef;
    if (icon !== undefined)
      result = { ...result, ...(child.type === 'component' ? { icon } : { url: icon }) } as ChildDef;
    if (fontSize !== undefined) result = { ...result, size: fontSize } as ChildDef;
  }
  return result;
}

/**
 * Estimates a text's width in units of its font size, without a browser. Letters beyond U+2000,
 * such as Chinese ones, count 1 and others 0.56: "金币 20" has 2 + 3 * 0.56 = 3.68, which is about
 * 74 wide at size 20.
 */
const wideLetters = (text: string) => [...text].reduce((sum, letter) => sum + (letter > '\u2000' ? 1 : 0.56), 0);

/** Size of a child that doesn't give its own. */
function ownSize(child: ChildDef, home: PackageDef): { width: number; height: number } {
  // 40 stands in for a picture or component that isn't found, so that the place stays visible.
  if (child.type === 'image') {
    const picture = findPicture(child.picture);
    return { width: picture?.width ?? 40, height: picture?.height ?? 40 };
  }
  if (child.type === 'component') {
    const found = findComponent(child.of, known, home);
    return { width: found?.def.width ?? 40, height: found?.def.height ?? 40 };
  }
  if (child.type === 'text' || child.type === 'richtext') {
    // The widest line and the number of lines count. Two lines at size 20 without leading are 2 *
    // 26 = 52 high; an empty text still has one line.
    const lines = (child.text ?? '').split('\n');
    return {
      width: Math.max(...lines.map(wideLetters)) * child.size,
      height: lines.length * lineHeight(child),
    };
  }
  return { width: 0, height: 0 };
}

const lineHeight = (style: TextStyle) => style.size * 1.3 + (style.leading ?? 0);

/** The child's rectangle after what it follows went from one rectangle to another. */
function followed(rect: Rect, rule: FollowDef, from: Rect, to: Rect): Rect {
  // Works for one axis at a time; `a` and `b` are place and length of what is followed, before and
  // after. When it grows from 720 to 800 at place 0, a child at 600 with length 100 goes to 680
  // with "right", to 640 with "center", keeps 600 but becomes 180 long with "stretch", and goes to
  // 666.67 with length 111.11 with "scale".
  const along = (how: string | undefined, at: number, size: number, a: [number, number], b: [number, number]) => {
    const [oldAt, oldSize] = a;
    const [newAt, newSize] = b;
    if (how === 'left' || how === 'top') return [at + newAt - oldAt, size];
    if (how === 'center' || how === 'middle') return [at + newAt + newSize / 2 - oldAt - oldSize / 2, size];
    if (how === 'right' || how === 'bottom') return [at + newAt + newSize - oldAt - oldSize, size];
    if (how === 'stretch') return [at + newAt - oldAt, size + newSize - oldSize];
    if (how === 'scale') return [newAt + ((at - oldAt) * newSize) / oldSize, (size * newSize) / oldSize];
    // Other rules leave the child where it is; "letters" is one of them and is carried out later
    // by beforeLetters.
    return [at, size];
  };
  const [x, width] = along(rule.x, rect.x, rect.width, [from.x, from.width], [to.x, to.width]);
  const [y, height] = along(rule.y, rect.y, rect.height, [from.y, from.height], [to.y, to.height]);
  return { x, y, width, height };
}

/** The edges of a child that may be placed by its pivot. */
function edgesOf(child: ChildDef, rect: Rect): Rect {
  // With an anchor, x and y name the pivot, not the corner: x 100, width 40 and pivot 0.5 put the
  // left edge at 80. Without one the pivot doesn't move anything.
  const [px, py] = child.anchor ? (child.pivot ?? [0, 0]) : [0, 0];
  return { ...rect, x: rect.x - rect.width * px, y: rect.y - rect.height * py };
}

/** All children with their final places, in a component of the given size. */
function layOut(def: ComponentDef, home: PackageDef, width: number, height: number, pages: Pages): Placed[] {
  // Both maps hold rectangles by child name, and the empty name is the component itself: as it was
  // designed in the first, as large as it is to be drawn in the second. A follower moves by the
  // difference between the two.
  const before = new Map<string, Rect>([['', { x: 0, y: 0, width: def.width, height: def.height }]]);
  const after = new Map<string, Rect>([['', { x: 0, y: 0, width, height }]]);
  const place = (plain: ChildDef): Placed => {
    const child = onPage(def, plain, pages);
    const own = ownSize(child, home);
    const fitted = (child.type === 'text' || child.type === 'richtext') && child.fit === 'both';
    // `drawn` is the place in the definition, `rect` the one that the shown page gives. Keeping
    // them apart lets followers also move along when a page has moved their sibling.
    const drawn = { x: plain.x, y: plain.y, width: plain.width ?? own.width, height: plain.height ?? own.height };
    let rect: Rect = { x: child.x, y: child.y, width: child.width ?? own.width, height: child.height ?? own.height };
    // A text that fits both ways takes the size of its words, even if it has a width and height of
    // its own.
    if (fitted) rect = { ...rect, ...own };
    // Several rules work one after another, each on the outcome of the last. A rule whose sibling
    // is unknown or not yet placed does nothing.
    for (const rule of child.follow ?? []) {
      const from = before.get(rule.to ?? '');
      const to = after.get(rule.to ?? '');
      if (from && to) rect = followed(rect, rule, from, to);
    }
    if (child.name) {
      // Edges are stored and not x and y, because followers go by the borders of a sibling,
      // wherever its pivot lies.
      before.set(child.name, edgesOf(plain, drawn));
      after.set(child.name, edgesOf(plain, rect));
    }
    return { ...child, ...rect };
  };
  // Whoever follows a sibling comes after all that follow only the component.
  const placed = new Map<ChildDef, Placed>();
  // The sort is stable, so among those that follow siblings the order of the definition decides:
  // whoever follows a follower has to stand after it.
  const later = (child: ChildDef) => (child.follow?.some((rule) => rule.to) ? 1 : 0);
  for (const child of [...def.children].sort((a, b) => later(a) - later(b))) placed.set(child, place(child));
  // Back to the order of the definition, as later elements are painted over earlier ones.
  return def.children.map((child) => placed.get(child)!);
}

/**
 * Rounds to hundredths, so 33.3333 becomes "33.33px".
 */
const unit = (value: number) => `${Math.round(value * 100) / 100}px`;

/**
 * Gives the CSS for a child's place and looks. The pivot is the point around which it turns and
 * scales in any case; it shifts the left and top edges only if the child is anchored there.
 */
function frameOf(child: Placed, pivot: [number, number], anchor: boolean): string {
  const [sx, sy] = typeof child.scale === 'number' ? [child.scale, child.scale] : (child.scale ?? [1, 1]);
  const [px, py] = pivot;
  const left = child.x - (anchor ? child.width * px : 0);
  const top = child.y - (anchor ? child.height * py : 0);
  let css = `position:absolute;left:${unit(left)};top:${unit(top)};width:${unit(child.width)};height:${unit(child.height)};`;
  if (sx !== 1 || sy !== 1 || child.rotation) {
    // CSS carries out the right one first: the child is scaled along its own axes and then turned.
    css += `transform-origin:${px * 100}% ${py * 100}%;transform:rotate(${child.rotation ?? 0}deg) scale(${sx},${sy});`;
  }
  if (child.alpha !== undefined) css += `opacity:${child.alpha};`;
  if (child.greyed) css += 'filter:grayscale(1);';
  return css;
}

const tints = new Map<string, string>();
function tint(colour: string | undefined): string {
  // Multiplying by white changes nothing, so it needs no filter.
  if (!colour || /^#f{6}$/i.test(colour)) return '';
  // Each channel is multiplied by its share: #FF8000 gives 1, about 0.5 and 0. The last row of the
  // matrix leaves the alpha as it is. Filters are kept by colour, so a colour used many times is
  // written once.
  const parts = [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16) / 255);
  const id = `tint${colour.slice(1)}`;
  tints.set(
    id,
    `<filter id="${id}" color-interpolation-filters="sRGB"><feColorMatrix values="${parts[0]} 0 0 0 0 0 ${parts[1]} 0 0 0 0 0 ${parts[2]} 0 0 0 0 0 1 0"/></filter>`,
  );
  return `filter:url(#${id});`;
}
/**
 * Holds the filters of all that was drawn so far. Ask for it after drawComponent and put it into
 * the same page, where the url(#…) references look for it.
 */
export const tintFilters = () =>
  `<svg width="0" height="0" style="position:absolute">${[...tints.values()].join('')}</svg>`;

function filled(fill: ImageChild['fill']): string {
  if (!fill) return '';
  // What is to be hidden, in percent. An amount of 0.75 to the right cuts 25% off the right side;
  // a missing amount means full.
  const rest = `${(1 - (fill.amount ?? 1)) * 100}%`;
  const cut = { right: `0 ${rest} 0 0`, left: `0 0 0 ${rest}`, up: `${rest} 0 0 0`, down: `0 0 ${rest} 0` };
  if (fill.method !== 'ring') return `clip-path:inset(${cut[fill.method]});`;
  // A ring is uncovered clockwise from the top: 0.25 shows the first 90 degrees.
  return `mask:conic-gradient(#000 ${(fill.amount ?? 1) * 360}deg,transparent 0);`;
}

/** A picture stretched over the whole frame, its borders kept. */
function stretched(name: string): string {
  const picture = findPicture(name);
  if (!picture) {
    // A missing picture doesn't stop the drawing: it is noted, and a dashed frame marks its place.
    complaints.add(`there is no picture "${name}"`);
    return 'outline:2px dashed #f0f;';
  }
  const url = pixelUrl(picture);
  if (!picture.nine) return `background:url(${url}) 0 0/100% 100%;`;
  // `nine` goes left, top, right, bottom, but CSS wants top, right, bottom, left.
  const [left, top, right, bottom] = picture.nine;
  const edges = [top, right, bottom, left];
  // Slices count in pixels of the file, border widths in units of the screen. An edge of 10 at
  // density 1.5 is a slice of 15, so the fallback of 1.5 has to be the same as in pixelUrl.
  const slice = edges.map((edge) => edge * (picture.density ?? 1.5)).join(' ');
  return `box-sizing:border-box;border:solid transparent;border-width:${edges.map(unit).join(' ')};border-image:url(${url}) ${slice} fill stretch;`;
}

function drawImage(child: ImageChild & Rect, css: string): string {
  const flip = { x: 'scaleX(-1)', y: 'scaleY(-1)', both: 'scale(-1)' };
  // The flip sits on an inner element, because the outer one may already have a transform for
  // turning and scaling, and a second one would replace it.
  const inner = `position:absolute;inset:0;${stretched(child.picture)}${tint(child.colour)}${filled(child.fill)}${child.flip ? `transform:${flip[child.flip]};` : ''}`;
  return `<div style="${css}"><div style="${inner}"></div></div>`;
}

function drawLoader(child: LoaderChild & Rect, css: string, home: PackageDef): string {
  if (!child.url) return '';
  // A package address may mean a component or a picture; the component is tried first and is laid
  // out at its own size, not at the loader's.
  const shown = child.url.startsWith('ui://') ? findComponent(child.url, known, home) : null;
  if (shown) return `<div style="${css}">${drawComponent(shown.def, shown.home)}</div>`;
  const picture = findPicture(child.url);
  // A picture that isn't found goes this way too, so that `stretched` notes it.
  if (!picture || child.fit === 'stretch') return `<div style="${css}${stretched(child.url)}"></div>`;
  const scale = Math.min(child.width / picture.width, child.height / picture.height);
  // "fit" enlarges or reduces, "shrink" only reduces, and otherwise the picture keeps its size. A
  // picture of 200 x 100 in a loader of 100 x 100 gets 0.5 in the first two cases.
  const k = child.fit === 'fit' ? scale : child.fit === 'shrink' ? Math.min(1, scale) : 1;
  const place = `${child.align ?? 'left'} ${{ top: 'top', middle: 'center', bottom: 'bottom' }[child.valign ?? 'top']}`;
  const size = `${unit(picture.width * k)} ${unit(picture.height * k)}`;
  return `<div style="${css}background:url(${pixelUrl(picture)}) ${place}/${size} no-repeat;${tint(child.colour)}${filled(child.fill)}"></div>`;
}

const faces = {
  title: "'ZCOOL KuaiLe'",
  number: "'Baloo 2','ZCOOL KuaiLe','Noto Sans SC'",
  body: "'Noto Sans SC'",
};

interface Words extends TextStyle {
  name?: string;
  text?: string;
  fit?: string;
  wrap?: boolean;
  template?: boolean;
}

function drawText(child: Words & Rect, css: string, owner: string): string {
  // A template shows the sample values written in it: "{count=3} left" becomes "3 left".
  const text = child.template ? (child.text ?? '').replace(/\{\w+=([^}]*)\}/g, '$1') : (child.text ?? '');
  if (!text) return '';
  if (child.glyphs) return drawGlyphs(text, child, css);
  const face = child.face ?? 'body';
  // A text whose height adapts has a fixed width, so its lines have to break as well.
  const wraps = child.wrap || child.fit === 'height';
  const across = { left: 'flex-start', center: 'center', right: 'flex-end' }[child.align ?? 'left'];
  const down = { top: 'flex-start', middle: 'center', bottom: 'flex-end' }[child.valign ?? 'top'];
  const size = child.size;
  const font = `${face === 'number' ? 800 : child.bold ? 700 : 500} ${size}px ${faces[face]}`;
  // Only a breaking text is given a width. Others stay as wide as their words, which is what
  // settleTexts measures to shrink them or to warn.
  const words = `position:relative;flex:none;font:${font};line-height:${unit(lineHeight(child))};letter-spacing:${child.letterSpacing ?? 0}px;text-align:${child.align ?? 'left'};white-space:${wraps ? 'pre-wrap' : 'pre'};${wraps ? `width:${unit(child.width)};` : ''}`;
  // Lines that can't break are drawn as the game draws them: with round joins, a fat face and an outline below.
  const inside = wraps
    ? `<span style="color:${child.colour}">${escapeHtml(text)}</span>`
    : `<span style="visibility:hidden">${escapeHtml(text)}</span>${drawLines(text, child, face === 'title' ? size * 0.035 : 0)}`;
  // settleTexts reads the data attributes in the page and takes the first child for the words, so
  // both belong together. In a text that doesn't wrap, the hidden span gives the box its size, as
  // the SVG above it is absolute and takes up no room.
  return `<div class="text" data-wraps="${wraps ? 1 : ''}" data-fit="${child.fit ?? 'none'}" data-name="${escapeHtml(`${owner}/${child.name ?? ''}`)}" style="${css}display:flex;justify-content:${across};align-items:${down}"><div style="${words}">${inside}</div></div>`;
}

/** A text whose letters are pictures. */
function drawGlyphs(text: string, style: Words & Rect, css: string): string {
  const letters = [...text].map((letter) => {
    const picture = findPicture(`${style.glyphs}_${letter}`);
    // Keeps the proportions at the wanted height: a letter of 30 x 60 is 20 wide at size 40. One
    // without a picture leaves a gap of 20.
    const width = ((picture?.width ?? 20) * style.size) / (picture?.height ?? style.size);
    const paint = picture ? `background:url(${pixelUrl(picture)}) 0 0/100% 100%;${tint(style.colour)}` : '';
    // Their ink lines lie upon each other.
    return `<i style="flex:none;width:${unit(width)};height:${unit(style.size)};margin:0 ${unit(style.size * -0.06)};${paint}"></i>`;
  });
  const across = { left: 'flex-start', center: 'center', right: 'flex-end' }[style.align ?? 'left'];
  return `<div style="${css}display:flex;align-items:center;justify-content:${across}">${letters.join('')}</div>`;
}

function drawLines(text: string, style: TextStyle, fat: number): string {
  // For each alignment, the place of the SVG text and which end of the line is held there.
  const [x, anchor] = { left: ['0', 'start'], center: ['50%', 'middle'], right: ['100%', 'end'] }[
    style.align ?? 'left'
  ];
  const layer = (colour: string, width: number) =>
    text
      .split('\n')
      .map((line, i) => {
        // The baseline lies 0.36 of the size below the middle of its line, the same share that
        // settleTexts uses. At size 20 without leading, lines are 26 high and the baselines are at
        // 20.2 and 46.2.
        const y = (i + 0.5) * lineHeight(style) + 0.36 * style.size;
        return `<text x="${x}" y="${y}" text-anchor="${anchor}" fill="${colour}" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round">${escapeHtml(line)}</text>`;
      })
      .join('');
  // The outline is a layer of its own below the letters. A stroke is centred on the edge, so of
  // 0.21 * 20 = 4.2 at size 20 only the outer 2.1 shows; the letters cover the rest.
  const below = style.outline ? layer(style.outline, style.size * (style.outlineWidth ?? 0.21)) : '';
  return `<svg style="position:absolute;left:0;top:0;width:100%;height:100%;overflow:visible">${below}${layer(style.colour, fat)}</svg>`;
}

function drawList(child: ListChild & Rect, css: string, home: PackageDef, owner: string): string {
  const flow = child.flow ?? 'column';
  const [gapX, gapY] = child.gap ?? [0, 0];
  const cells: { cell: Partial<ComponentChild>; def: ComponentDef; home: PackageDef }[] = [];
  const add = (cell: Partial<ComponentChild>) => {
    // An item may name its own component; otherwise the list's cell is used.
    const found = findComponent(cell.of ?? child.cell ?? '', known, home);
    if (found) cells.push({ cell, ...found });
    else complaints.add(`${owner}/${child.name ?? 'list'}: there is no cell "${cell.of ?? child.cell}"`);
  };
  // Items given by the definition or by a state are taken as they are, and hidden ones leave no
  // gap.
  if (child.items) child.items.filter((item) => item.visible !== false).forEach(add);
  else if (child.cell) {
    // An empty list would say nothing: fill the view, as the game will.
    add({});
    // The first cell, just added, tells how large the others will be; if it wasn't found, the list
    // stays empty.
    const size = cells[0]?.def;
    if (size) {
      const across = Math.max(1, Math.floor((child.width + gapX) / (size.width + gapX)));
      // The gap is added on both sides, since the last cell needs none after it: a view 500 high
      // with cells of 100 and gaps of 10 holds 510 / 110, rounded up to 5, so that the last is cut
      // off as when scrolling.
      const down = Math.max(1, Math.ceil((child.height + gapY) / (size.height + gapY)));
      const count =
        flow === 'column'
          ? down
          : flow === 'row'
            ? Math.ceil((child.width + gapX) / (size.width + gapX))
            : across * down;
      // Starts at 1 because the first cell is already there, and stops at 24 in all to keep large
      // views small.
      for (let i = 1; i < Math.min(count, 24); i += 1) add({});
    }
  }
  const direction = flow === 'column' || flow === 'wrap-column' ? 'column' : 'row';
  const ends = {
    left: 'flex-start',
    center: 'center',
    right: 'flex-end',
    top: 'flex-start',
    middle: 'center',
    bottom: 'flex-end',
  };
  const alongX = ends[child.align ?? 'left'];
  const alongY = ends[child.valign ?? 'top'];
  // Flexbox aligns along the flow and across it, so horizontal and vertical alignment change
  // places in a column.
  const [main, cross] = direction === 'row' ? [alongX, alongY] : [alongY, alongX];
  const wrap = flow.startsWith('wrap') ? 'flex-wrap:wrap;' : '';
  const inside = cells.map(({ cell, def, home: where }) => {
    const width = cell.width ?? def.width;
    const height = cell.height ?? def.height;
    // The cell is passed on as what its place gives, and its state as what is asked of the
    // children inside.
    return `<div style="position:relative;flex:none;width:${unit(width)};height:${unit(height)}">${drawComponent(def, where, width, height, cell, (cell as { state?: ScreenState }).state)}</div>`;
  });
  // CSS names the gap between rows first, hence gapY before gapX. When wrapping, cells start at
  // the top of their line and the lines as a whole are aligned.
  return `<div style="${css}display:flex;flex-direction:${direction};${wrap}gap:${gapY}px ${gapX}px;justify-content:${main};align-items:${wrap ? 'flex-start' : cross};align-content:${cross};${child.scroll ? 'overflow:hidden;' : ''}">${inside.join('')}</div>`;
}

/** What the place of a component writes into its children: title, icon, how full a bar is. */
function fillIn(def: ComponentDef, child: Placed, given: Partial<ComponentChild>): Placed {
  // Works by the names that children have: "title", "icon" and "fill". `size` marks a child with
  // text, since a title may also be of another type.
  if (child.name === 'title' && 'size' in child) {
    // A progress bar without a title of its own shows its numbers, such as "30/120"; without a max
    // the text from the definition stays.
    const value =
      def.kind === 'progress' && given.title === undefined && given.max ? `${given.value}/${given.max}` : undefined;
    return {
      ...child,
      text: given.title ?? value ?? child.text,
      colour: given.titleColour ?? child.colour,
      size: given.titleSize ?? child.size,
    } as Placed;
  }
  if (child.name === 'icon' && child.type === 'loader') return { ...child, url: given.icon ?? child.url };
  if (child.name === 'fill' && (def.kind === 'progress' || def.kind === 'slider')) {
    // 30 of 120 is 0.25; a bar that was told no max is shown at 0.6. An image with a fill is cut
    // to that part, anything else gets narrower: 200 becomes 50.
    const part = given.max ? (given.value ?? 0) / given.max : 0.6;
    if (child.type === 'image' && child.fill) return { ...child, fill: { ...child.fill, amount: part } };
    return { ...child, width: child.width * part };
  }
  return child;
}

/** The child as a state says: shown or hidden, with its words, picture, cells or value. */
function asStated(child: Placed, value: ScreenState[string] | undefined): Placed {
  if (value === undefined) return child;
  if (typeof value === 'boolean') return { ...child, visible: value };
  if (typeof value === 'string') {
    // The same words go where each type keeps them.
    const key = child.type === 'loader' ? 'url' : child.type === 'component' ? 'title' : 'text';
    return { ...child, [key]: value } as Placed;
  }
  // Has to come before the next test, because a list's value is an array too: there it holds one
  // state per cell, elsewhere value and max.
  if (child.type === 'list') return { ...child, items: (value as ScreenState[]).map((state) => ({ state })) } as Placed;
  if (Array.isArray(value)) return { ...child, value: value[0], max: value[1] } as Placed;
  return child;
}

/** A button that drives a controller is selected while its page shows. */
function chosenBy(def: ComponentDef, child: Placed, pages: Pages): Placed {
  if (child.type !== 'component' || !child.drives) return child;
  const shown = pageOf(def, child.drives.controller, pages);
  // The driven page may be given by number or by name.
  return { ...child, selected: child.drives.page === shown.index || child.drives.page === shown.name };
}

/**
 * Hands on what is meant for the inside of one child, without its name: for "head", "head/tab"
 * becomes "tab" and "head/bar/tab" becomes "bar/tab". A child without a name gets nothing.
 */
const inner = (pages: Pages, name: string | undefined): Pages =>
  Object.fromEntries(
    Object.entries(pages)
      .filter(([key]) => name && key.startsWith(`${name}/`))
      .map(([key, page]) => [key.slice((name ?? '').length + 1), page]),
  );

/** A child that stands right before the letters of a centred text. */
function beforeLetters(child: Placed, siblings: readonly Placed[]): Placed {
  const rule = child.follow?.find(({ x }) => x === 'letters');
  const text = siblings.find(({ name }) => rule && name === rule.to);
  if (text?.type !== 'text' || !text.text) return child;
  // The width is estimated, and cut to that of the text. In a text 200 wide, "金币" at size 20 takes
  // 40, so its letters begin 80 from the left; the child ends 8 before them.
  const letters = Math.min(text.width, wideLetters(text.text) * text.size);
  return { ...child, x: text.x + (text.width - letters) / 2 - 8 - child.width };
}

/** The component's inside as HTML, for an element of its size. */
export function drawComponent(
  def: ComponentDef,
  home: PackageDef,
  width = def.width,
  height = def.height,
  given: Partial<ComponentChild> = {},
  asked: Pages = {},
): string {
  for (const fault of faultsOf(def, home, known)) complaints.add(fault);
  // A selected button shows its "selected" page, provided that it has a controller called
  // "button".
  const chosen: Pages =
    given.selected && def.controllers?.some((one) => one.name === 'button') ? { button: 'selected' } : {};
  // Later ones win: what is asked for comes before what the place shows, and that before the
  // selection.
  const pages: Pages = { ...chosen, ...given.show, ...asked };
  // The order matters: a state may show or hide a child, so it comes before the filter, and the
  // letters are measured only when the final title is in place.
  const inside = layOut(def, home, width, height, pages)
    .map((child) => asStated(child, pages[child.name ?? '']))
    .filter((child) => child.visible !== false)
    .map((child) => fillIn(def, chosenBy(def, child, pages), given))
    .map((child, _, all) => beforeLetters(child, all))
    .map((child) => drawChild(def, home, child, inner(pages, child.name)));
  const clip = def.overflow === 'clip' || def.overflow === 'scroll' ? 'overflow:hidden;' : '';
  return `<div style="position:absolute;inset:0;${clip}">${inside.join('')}</div>`;
}

function drawChild(def: ComponentDef, home: PackageDef, child: Placed, pages: Pages): string {
  const pivot = (base: ChildBase | ComponentDef) => base.pivot;
  if (child.type === 'component') {
    const found = findComponent(child.of, known, home);
    if (!found) {
      complaints.add(`${def.name}/${child.name ?? ''}: there is no component "${child.of}"`);
      return '';
    }
    // What the child says of pivot and anchor comes before what its component says of itself.
    const css = frameOf(child, pivot(child) ?? pivot(found.def) ?? [0, 0], child.anchor ?? found.def.anchor ?? false);
    // The child itself is what is given, so its title, icon, value and selection reach the inside.
    return `<div style="${css}">${drawComponent(found.def, found.home, child.width, child.height, child, pages)}</div>`;
  }
  const css = frameOf(child, pivot(child) ?? [0, 0], child.anchor ?? false);
  switch (child.type) {
    case 'image':
      return drawImage(child, css);
    case 'loader':
      return drawLoader(child, css, home);
    case 'text':
    case 'richtext':
      return drawText(child, css, def.name);
    case 'input':
      // An empty input shows its prompt in a colour of its own.
      return drawText(child.text ? child : { ...child, text: child.prompt, colour: '#8A6468' }, css, def.name);
    case 'list':
      return drawList(child, css, home, def.name);
    case 'clip': {
      // Clips are looked up in the component's own package. One still frame is drawn, the first
      // unless the child names another.
      const clip = home.clips?.find((one) => one.name === child.clip);
      return clip ? `<div style="${css}${stretched(clip.frames[child.frame ?? 0])}"></div>` : '';
    }
    case 'graph': {
      if (!child.shape || child.shape === 'none') return '';
      const corner = child.shape === 'ellipse' ? '50%' : unit(child.corner ?? 0);
      // The line counts as part of the size, so a thicker one doesn't make the shape larger.
      return `<div style="${css}box-sizing:border-box;background:${child.fill ?? 'none'};border:${child.lineSize ?? 0}px solid ${child.line ?? 'transparent'};border-radius:${corner}"></div>`;
    }
  }
}
