/**
 * How a screen is written down. Screen sources are plain data built by functions; the world's build resolves
 * their pictures and writes them out as packages, and the UI kit builds components from the same shapes.
 * Lengths are stage units (720 wide), times are seconds, colours "#rrggbb" or "#rrggbbaa".
 */

export interface PackageDef {
  name: string;
  /** Where the package's files go, without extension, for instance "UI/GameUI/GameUI". */
  path: string;
  components: ComponentDef[];
  clips?: ClipDef[];
  /** Pictures that code asks for by address and no component shows. */
  pictures?: string[];
  /**
   * Components and pictures that the player sees first. What they show lies on sheets of its own, and the game starts
   * without reading the others.
   */
  first?: string[];
}

export type ComponentKind = 'component' | 'button' | 'label' | 'progress' | 'slider' | 'combo';

export interface ComponentDef {
  /** The name by which code and other components ask for it: "ui://<package>/<name>". */
  name: string;
  kind?: ComponentKind;
  width: number;
  height: number;
  /** What a screen can't do without from top to bottom. On a lower stage, a tablet's, all of it is smaller. */
  leastHeight?: number;
  /** Fraction of the size about which it turns and scales. */
  pivot?: [number, number];
  /** Whether x and y place the pivot instead of the top left corner. */
  anchor?: boolean;
  /** Whether the empty area takes presses, too. Default true. */
  opaque?: boolean;
  overflow?: 'visible' | 'clip' | 'scroll';
  scroll?: ScrollDef;
  /** For buttons: "push" (default), "check" (keeps its state) or "radio" (stays chosen). */
  button?: 'push' | 'check' | 'radio';
  /** A button that drives a controller of the component it lies in is said at the place: `ChildBase.drives`. */
  controllers?: ControllerDef[];
  /** Back to front. */
  children: ChildDef[];
  transitions?: TransitionDef[];
  /** Free text that the game reads while the component is built. */
  data?: string;
}

export interface ScrollDef {
  direction: 'vertical' | 'horizontal' | 'both';
  /** How far one can pull beyond the ends, as a fraction of the view; 0 for none. Default 0.3. */
  pull?: number;
  /** Whether the thumb may drag it. Default true. */
  drag?: boolean;
  /** Snaps to cells or whole views. */
  snap?: 'item' | 'page';
}

export interface ControllerDef {
  name: string;
  /** Page names; code may ask by index or by name. */
  pages: string[];
  /** The page shown at first. Default 0. */
  page?: number;
}

/** What a child takes on while a controller shows one of its pages. */
export interface PageLook {
  controller: string;
  /** Shown only on these pages (names or indexes). */
  show?: (string | number)[];
  /** Values by page (name or index as text); "default" serves the pages not named. */
  set?: Record<string, Look>;
  /** Moves numeric values there instead of setting them at once. */
  ease?: { seconds: number; curve?: EaseName };
}

export interface Look {
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  scaleX?: number;
  scaleY?: number;
  rotation?: number;
  alpha?: number;
  greyed?: boolean;
  touchable?: boolean;
  colour?: string;
  /** Colour of a text's outline. */
  outline?: string;
  text?: string;
  icon?: string;
  fontSize?: number;
}

/** How a child answers when its parent, or a sibling, changes size or place. */
export interface FollowDef {
  /** A sibling's name; absent: the parent. */
  to?: string;
  /** "letters" stands right before what is written in a centred text, however wide its box is. */
  x?: 'left' | 'center' | 'right' | 'stretch' | 'scale' | 'letters';
  y?: 'top' | 'middle' | 'bottom' | 'stretch' | 'scale';
}

export interface ChildBase {
  name?: string;
  x: number;
  y: number;
  width?: number;
  height?: number;
  scale?: number | [number, number];
  rotation?: number;
  alpha?: number;
  pivot?: [number, number];
  anchor?: boolean;
  visible?: boolean;
  touchable?: boolean;
  greyed?: boolean;
  pages?: PageLook[];
  follow?: FollowDef[];
  /** Free text that the game reads while the component is built. */
  data?: string;
}

/** A component, button, label, bar or slider: what it is depends on the component named by `of`. */
export interface ComponentChild extends ChildBase {
  type: 'component';
  /** Name within the same package, or a full address "ui://Package/name". */
  of: string;
  title?: string;
  icon?: string;
  titleColour?: string;
  titleSize?: number;
  /** For buttons that keep a state. */
  selected?: boolean;
  /**
   * Pressing the button turns this controller of the surrounding component to that page. A "check" or "radio" button
   * is selected for as long as the controller shows the page, whoever turned it.
   */
  drives?: { controller: string; page: string | number };
  /** First pages of the component's own controllers. */
  show?: Record<string, string | number>;
  /** For bars and sliders. */
  value?: number;
  max?: number;
}

export interface TextStyle {
  /** "title" for names and buttons, "number" for figures, "body" for sentences. */
  face?: 'title' | 'number' | 'body';
  size: number;
  colour: string;
  bold?: boolean;
  /** A second, thicker text below the first. */
  outline?: string;
  /** Thickness of the outline as a fraction of the size. Default 0.21. */
  outlineWidth?: number;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  leading?: number;
  letterSpacing?: number;
  /**
   * Letters are pictures, side by side, as high as `size` says: "<glyphs>_<letter>" each (see `glyphPicture`). A letter
   * without a picture leaves a gap. `colour` tints them.
   */
  glyphs?: string;
}

export interface TextChild extends ChildBase, TextStyle {
  type: 'text' | 'richtext';
  text?: string;
  /** "none" keeps the given size; "both" fits the text; "height" wraps and grows; "shrink" scales the text down to fit. */
  fit?: 'none' | 'both' | 'height' | 'shrink';
  wrap?: boolean;
  /** The text holds variables, "{name=default}", that code sets by name. */
  template?: boolean;
}

export interface InputChild extends ChildBase, TextStyle {
  type: 'input';
  text?: string;
  prompt?: string;
  password?: boolean;
  maxLength?: number;
  multiline?: boolean;
}

export interface ImageChild extends ChildBase {
  type: 'image';
  /** Name of a picture of the world. */
  picture: string;
  colour?: string;
  flip?: 'x' | 'y' | 'both';
  /** Shows only a part, as bars and rings do. */
  fill?: { method: 'right' | 'left' | 'up' | 'down' | 'ring'; amount?: number };
}

export interface LoaderChild extends ChildBase {
  type: 'loader';
  /** A package address, a file or a web address. */
  url?: string;
  /** "size" takes the picture's own size, "fit" scales it into the frame, "shrink" only if too large, "stretch" fills the frame. */
  fit?: 'none' | 'size' | 'fit' | 'shrink' | 'stretch';
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  colour?: string;
  fill?: { method: 'right' | 'left' | 'up' | 'down' | 'ring'; amount?: number };
}

export interface GraphChild extends ChildBase {
  type: 'graph';
  shape?: 'rect' | 'ellipse' | 'none';
  fill?: string;
  line?: string;
  lineSize?: number;
  corner?: number;
}

export interface ListChild extends ChildBase {
  type: 'list';
  /** Default cell component: a name in the same package, or a full address. */
  cell?: string;
  /** One column, one row, rows that wrap, or columns that wrap. */
  flow?: 'column' | 'row' | 'wrap-row' | 'wrap-column';
  gap?: [number, number];
  /** Cells per line in wrapping flows; 0 as many as fit. */
  perLine?: number;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  scroll?: ScrollDef;
  /** Hidden cells leave no gap. */
  fold?: boolean;
  /** Single choice, any choice, or cells that are plain buttons. */
  select?: 'single' | 'multiple' | 'none';
  /** Cells that stand in the list from the start. */
  items?: (Omit<ComponentChild, 'type' | 'x' | 'y' | 'of'> & { of?: string })[];
}

export interface ClipChild extends ChildBase {
  type: 'clip';
  clip: string;
  playing?: boolean;
  frame?: number;
  colour?: string;
}

export type ChildDef =
  ComponentChild | TextChild | InputChild | ImageChild | LoaderChild | GraphChild | ListChild | ClipChild;

/** Pictures shown one after the other. */
export interface ClipDef {
  name: string;
  width: number;
  height: number;
  frames: string[];
  /** Seconds a frame. */
  interval: number;
  /** Seconds to wait before starting over. */
  pause?: number;
}

export type EaseName =
  | 'linear'
  | 'quadIn'
  | 'quadOut'
  | 'quadInOut'
  | 'cubicIn'
  | 'cubicOut'
  | 'cubicInOut'
  | 'sineIn'
  | 'sineOut'
  | 'sineInOut'
  | 'circIn'
  | 'circOut'
  | 'circInOut'
  | 'backIn'
  | 'backOut'
  | 'elasticOut'
  | 'bounceOut';

export interface TransitionDef {
  name: string;
  /** Plays by itself whenever the component comes on the stage; times -1 is endless. */
  auto?: { times: number; delay?: number };
  tracks: TrackDef[];
  /** Moments that code can hook; a hook runs when play passes them. */
  labels?: { name: string; at: number }[];
  sounds?: { at: number; sound: string }[];
  /** Transitions of children that start along the way. */
  plays?: { at: number; child: string; transition: string; times?: number }[];
}

export type TrackProp = 'x' | 'y' | 'width' | 'height' | 'scaleX' | 'scaleY' | 'rotation' | 'alpha' | 'visible';

/**
 * One value of one child, or of the component itself, over time. Values are absolute; `relative` adds them to the value at the
 * start.
 */
export interface TrackDef {
  child?: string;
  prop: TrackProp;
  relative?: boolean;
  keys: KeyDef[];
}

export interface KeyDef {
  at: number;
  value: number | boolean;
  /** The curve from this key to the next. Default linear; "hold" keeps the value until the next key. */
  ease?: EaseName | 'hold';
  /** Lets code replace this key's value for one play. */
  label?: string;
}
