/*
 * Turns component definitions into live object trees. Building recurses: a component makes its
 * children by type, and a child that is itself a component comes from its own plan, which hands
 * out a waiting copy or builds one. A plan also keeps the scores and page looks that its copies
 * share. Within one component the order matters: controllers, children, the ties between them,
 * transitions, and `_built` at the end. The UIPackage hook sees a child when it is dressed, but
 * before its parent holds it.
 */
import type {
  ChildBase,
  ChildDef,
  ClipChild,
  ComponentChild,
  ComponentDef,
  GraphChild,
  ImageChild,
  ListChild,
  LoaderChild,
} from '../../world/format/screen';
import { backstage } from '../engine/tree/backstage';
import { makeInput, makeText } from './buildTexts';
import { Controller } from './Controller';
import { FollowRule } from './follow';
import { GComponent } from './GComponent';
import type { GObject } from './GObject';
import { PageBinding, type PagePlan, planPages } from './pageLooks';
import { makeScore, type Score } from './Score';
import { Transition } from './Transition';
import { type Asset, UIPackage } from './UIPackage';
import { UiButton } from './UiButton';
import { UiClip } from './UiClip';
import { UiComboBox } from './UiComboBox';
import { UiGraph } from './UiGraph';
import { UiImage } from './UiImage';
import { UiLabel } from './UiLabel';
import { UiList } from './UiList';
import { UiLoader } from './UiLoader';
import { UiProgress } from './UiProgress';
import { UiSlider } from './UiSlider';

const kinds = {
  component: GComponent,
  button: UiButton,
  label: UiLabel,
  progress: UiProgress,
  slider: UiSlider,
  combo: UiComboBox,
};

/** A component's definition, with what its copies share and only the first of them works out. */
export class ComponentPlan {
  private _scores: Score[] | null = null;
  private readonly _pages: PagePlan[][] = [];
  /** Copies that are built and wait for whoever needs one. */
  private readonly _ready: GComponent[] = [];

  constructor(
    readonly def: ComponentDef,
    readonly home: UIPackage,
  ) {}

  get scores(): Score[] {
    this._scores ??= (this.def.transitions ?? []).map(makeScore);
    return this._scores;
  }

  /** The components that this one consists of, each before those that hold it, and itself at the end. */
  get parts(): ComponentPlan[] {
    // A list counts by its items, with its cell as their default, so a list without items adds
    // nothing. Repeats stay in: a window whose list has two `row` items gives row, row, window.
    // The recursion ends only if no component holds itself.
    const names = this.def.children.flatMap((child) => {
      if (child.type === 'component') return child.of;
      return child.type === 'list' ? (child.items ?? []).map(({ of = child.cell ?? '' }) => of) : [];
    });
    return [...names.flatMap((name) => this.home.find(name)?.component?.parts ?? []), this];
  }

  get readyCopies(): number {
    return this._ready.length;
  }

  /** Builds a copy for later, from parts that are ready themselves. No dialog will hear of effects in it. */
  buildAhead(): void {
    // Not `takeCopy`, which would use up a waiting copy instead of adding one. The nested parts do
    // come from `takeCopy`, so building in the order of `parts` finds them ready.
    const copy = buildComponent(this);
    backstage.addChild(copy.displayObject);
    this._ready.push(copy);
  }

  /** A copy that stands nowhere: one that is ready, or a new one. */
  takeCopy(): GComponent {
    const copy = this._ready.pop();
    // Undoes the `addChild` of `buildAhead`. From here on the copy belongs to the caller, and
    // `dropCopies` no longer reaches it.
    copy?.displayObject.removeSelf();
    return copy ?? buildComponent(this);
  }

  dropCopies(): void {
    // The array is empty before the first copy is disposed of, so none of them can still be handed
    // out.
    for (const copy of this._ready.splice(0)) copy.dispose();
  }

  /** The looks of a child on the pages that it answers to; their controllers exist. */
  pagesOf(index: number, owner: GComponent, child: GObject): PagePlan[] {
    const defs = this.def.children[index].pages ?? [];
    // Planned with the first copy and reused for later ones, though their owner and child are
    // other objects: a plan may hold only what is equal in all copies. The plans keep the order of
    // `defs`, on which `tieChild` relies.
    this._pages[index] ??= defs.map((def) => planPages(def, owner.getController(def.controller) ?? none, child));
    return this._pages[index];
  }
}

/** Stands in for a controller that the component lacks: one page, never turned. */
const none = new Controller('', ['']);

/** A new object, complete and attached nowhere. */
export function buildAsset(asset: Asset): GObject {
  return finish(makeObject(asset));
}

/** The object without the last step: whoever places it may still have something to set. */
function makeObject(asset: Asset): GObject {
  let object: GObject;
  if (asset.component) object = asset.component.takeCopy();
  else if (asset.clip) object = new UiClip(asset.clip, asset.home);
  else object = new UiImage(asset.picture);
  object.address = asset.address;
  return object;
}

/** The object is complete: the hook may see it. */
function finish(object: GObject): GObject {
  UIPackage._process(object);
  return object;
}

function buildComponent(plan: ComponentPlan): GComponent {
  const { def, home } = plan;
  const component = new kinds[def.kind ?? 'component']();
  // Already while it is built it may have to tell of what it lacks.
  component.address = `ui://${home.name}/${def.name}`;
  component.customData = def.data ?? '';
  component.setSize(def.width, def.height);
  if (def.pivot) component.setPivot(...def.pivot, def.anchor);
  component.opaque = def.opaque ?? true;
  if (def.overflow === 'scroll') component.enableScroll(def.scroll ?? { direction: 'vertical' });
  else component.clipped = def.overflow === 'clip';
  if (def.button && component instanceof UiButton) component.mode = def.button;
  for (const { name, pages, page } of def.controllers ?? []) {
    component._addController(new Controller(name, pages, page));
  }
  // All children are added before the first is tied, since a follow rule may name a sibling that
  // stands later in the list.
  const children = def.children.map((child) => component.addChild(buildChild(child, home)));
  children.forEach((child, i) => {
    tieChild(child, def.children[i], component, plan.pagesOf(i, component, child));
  });
  for (const score of plan.scores) component._addTransition(new Transition(component, score));
  // Needs the children and controllers in place: a bar measures here how much narrower its fill
  // is, and a button picks its page.
  component._built();
  return component;
}

/** Ties a child to its siblings, to its parent's size and to the pages of its controllers. */
function tieChild(child: GObject, def: ChildDef, owner: GComponent, pages: PagePlan[]): void {
  for (const rule of def.follow ?? []) {
    const target = rule.to === undefined ? owner : owner.getChild(rule.to);
    // A rule without `to` follows the parent. A name that fits no child, or that leads to the
    // child itself, is passed over.
    if (target && target !== child) new FollowRule(child, target, rule);
  }
  // `pages` and `def.pages` run in step, and a child without pages gets an empty list, so the `!`
  // holds. Looks for a controller that the component lacks were planned against `none` and are
  // bound to nothing.
  pages.forEach((plan, i) => {
    owner.getController(def.pages![i].controller)?._addFollower(new PageBinding(child, plan));
  });
  if (def.type === 'component' && def.drives && child instanceof UiButton) {
    const controller = owner.getController(def.drives.controller);
    // Setting `drives` makes the button follow the page at once. A check or radio button is then
    // selected exactly if its page shows, whatever `makePlaced` set before.
    if (controller) child.drives = { controller, page: controller.indexOf(def.drives.page) };
  }
}

function buildChild(def: ChildDef, home: UIPackage): GObject {
  const child = makeChild(def, home);
  child.setXY(def.x, def.y);
  return finish(dress(child, def));
}

/** What every kind of child can be given. */
function dress(child: GObject, def: Omit<ChildBase, 'x' | 'y'>): GObject {
  child.name = def.name ?? '';
  if (def.data !== undefined) child.customData = def.data;
  if (def.pivot || def.anchor !== undefined) {
    // Pivot and anchor can be given alone; the other is taken from the child. With only `anchor`,
    // a component whose pivot is 0.5, 0.5 keeps it.
    const [x, y] = def.pivot ?? [child.pivotX, child.pivotY];
    child.setPivot(x, y, def.anchor ?? child.pivotAsAnchor);
  }
  if (typeof def.scale === 'number') child.setScale(def.scale, def.scale);
  else if (def.scale) child.setScale(...def.scale);
  if (def.rotation) child.rotation = def.rotation;
  // Compared with undefined because 0 is a value, too.
  if (def.alpha !== undefined) child.alpha = def.alpha;
  if (def.visible === false) child.visible = false;
  if (def.touchable === false) child.touchable = false;
  if (def.greyed) child.greyed = true;
  return child;
}

function makeChild(def: ChildDef, home: UIPackage): GObject {
  // Each definition must yield one object, since `buildComponent` matches children to definitions
  // by index. An unknown component or clip therefore becomes an empty component, not a gap.
  switch (def.type) {
    case 'component':
      return makePlaced(def, home);
    case 'text':
    case 'richtext':
      return makeText(def, home);
    case 'input':
      return makeInput(def);
    case 'image':
      return makeImage(def, home);
    case 'loader':
      return makeLoader(def);
    case 'graph':
      return makeGraph(def);
    case 'list':
      return makeList(def, home);
    case 'clip':
      return makeClip(def, home);
  }
}

const resize = (object: GObject, { width, height }: { width?: number; height?: number }) =>
  object.setSize(width ?? object.width, height ?? object.height);

/** A component with what its place says of it. */
function makePlaced(def: Omit<ComponentChild, 'type' | 'x' | 'y'>, home: UIPackage): GObject {
  // `makeObject` and not `buildAsset`: the callers still dress the object and call `finish`
  // themselves, so the hook would run twice.
  const asset = home.find(def.of);
  const object = asset ? makeObject(asset) : new GComponent();
  resize(object, def);
  const component = object.asCom;
  for (const [name, page] of Object.entries(def.show ?? {})) {
    const controller = component?.getController(name);
    controller?._turnAtOnce(controller.indexOf(page));
  }
  if (def.title !== undefined) object.text = def.title;
  if (def.icon !== undefined) object.icon = def.icon;
  // Buttons and combo boxes are labels as well, so the title's colour and size reach them.
  const label = object.asLabel;
  if (label && def.titleColour !== undefined) label.titleColour = def.titleColour;
  if (label && def.titleSize !== undefined) label.titleSize = def.titleSize;
  const button = object.asButton;
  if (button && def.selected) button.selected = true;
  const bar = object.asProgress;
  if (bar && def.max !== undefined) bar.max = def.max;
  // The value is kept as given and only the drawn part is held between 0 and 1: 9 of 4 fills the
  // bar, and `value` still reads 9.
  if (bar && def.value !== undefined) bar.value = def.value;
  return object;
}

function makeImage(def: ImageChild, home: UIPackage): UiImage {
  const image = new UiImage(home.picture(def.picture), def.flip);
  resize(image, def);
  if (def.colour) image.colour = def.colour;
  if (def.fill) fill(image, def.fill);
  return image;
}

function fill(object: UiImage | UiLoader, { method, amount = 1 }: NonNullable<ImageChild['fill']>): void {
  object.fillMethod = method;
  object.fillAmount = amount;
}

function makeLoader(def: LoaderChild): UiLoader {
  const loader = new UiLoader();
  resize(loader, def);
  if (def.fit) loader.fit = def.fit;
  if (def.align) loader.align = def.align;
  if (def.valign) loader.valign = def.valign;
  if (def.colour) loader.colour = def.colour;
  if (def.fill) fill(loader, def.fill);
  if (def.url) loader.url = def.url;
  return loader;
}

function makeGraph(def: GraphChild): UiGraph {
  const graph = new UiGraph();
  resize(graph, def);
  // Colours that are not given are fully transparent, and the shape `none` draws nothing: such a
  // graph only takes up room.
  const { shape = 'none', fill: colour = '#00000000', line = '#00000000', lineSize = 0, corner } = def;
  if (shape === 'rect') graph.drawRect(lineSize, line, colour, corner);
  else if (shape === 'ellipse') graph.drawEllipse(lineSize, line, colour);
  return graph;
}

function makeClip(def: ClipChild, home: UIPackage): GObject {
  const asset = home.find(def.clip);
  if (!asset?.clip) return new GComponent();
  const clip = new UiClip(asset.clip, asset.home);
  clip.address = asset.address;
  resize(clip, def);
  if (def.frame) clip.frame = def.frame;
  if (def.playing === false) clip.playing = false;
  if (def.colour) clip.colour = def.colour;
  return clip;
}

function makeList(def: ListChild, home: UIPackage): UiList {
  const list = new UiList(def);
  resize(list, def);
  if (def.cell) list.cellAddress = home.find(def.cell)?.address ?? def.cell;
  for (const item of def.items ?? []) {
    // An item without `of` becomes the list's cell: ten empty items with the cell `row` make ten
    // rows. Unlike `buildChild`, this sets no position.
    list.addChild(finish(dress(makePlaced({ ...item, of: item.of ?? def.cell ?? '' }, home), item)));
  }
  return list;
}
