// Canvases and pictures as mini-game hosts have them: objects of their own, which do no more than their documentation promises.

/** What the browser has behind an object of the host. */
const pixels = new WeakMap<object, OffscreenCanvas | ImageBitmap>();

const pixelsOf = <Thing>(thing: Thing): Thing => (pixels.get(thing as object) ?? thing) as Thing;

export class StrictImage {
  width = 0;
  height = 0;
  onload: (() => void) | null = null;
  onerror: (() => void) | null = null;

  constructor(private readonly _read: (path: string) => Promise<Response>) {}

  set src(path: string) {
    this._read(path)
      .then((reply) => reply.blob())
      .then((blob) => createImageBitmap(blob))
      .then(
        (picture) => {
          pixels.set(this, picture);
          Object.assign(this, { width: picture.width, height: picture.height });
          this.onload?.();
        },
        () => this.onerror?.(),
      );
  }
}

export class StrictCanvas {
  private _context: object | null = null;
  private _kind = '';

  constructor(
    private readonly _canvas: OffscreenCanvas,
    private readonly _isScreen: boolean,
  ) {
    pixels.set(this, _canvas);
    // Nothing may be written onto it.
    Object.preventExtensions(this);
  }

  get width(): number {
    return this._canvas.width;
  }

  set width(width: number) {
    this._canvas.width = width;
  }

  get height(): number {
    return this._canvas.height;
  }

  set height(height: number) {
    this._canvas.height = height;
  }

  getContext(kind: '2d' | 'webgl2', options?: object): object | null {
    if (!this._context) {
      if (kind !== '2d' && !this._isScreen) throw new Error('WebGL is for the screen.');
      this._kind = kind;
      const context = this._canvas.getContext(kind, options);
      this._context = kind === '2d' ? strict2D(context as never) : strictGL(context as never);
    }
    return this._kind === kind ? this._context : null;
  }
}

/** Takes pictures only in the forms that WebGL 1 had, and keeps its context. */
function strictGL(gl: WebGL2RenderingContext): object {
  for (const [name, length] of [
    ['texImage2D', 6],
    ['texSubImage2D', 7],
  ] as const) {
    const draw = gl[name] as (...args: unknown[]) => void;
    const withOwn = (...args: unknown[]) => {
      const last = args.at(-1);
      const isPicture = typeof last === 'object' && last !== null && !ArrayBuffer.isView(last);
      if (isPicture && args.length !== length)
        throw new TypeError(`${name} with a picture and ${args.length} arguments`);
      draw.apply(gl, args.map(pixelsOf));
    };
    Object.assign(gl, { [name]: withOwn });
  }
  const find = gl.getExtension.bind(gl) as (name: string) => object | null;
  const loseContext = () => console.error('The game has thrown the screen away.');
  const getExtension = (name: string) => (name === 'WEBGL_lose_context' ? { loseContext } : find(name));
  return Object.assign(gl, { getExtension });
}

/** Knows one font at a time, by the name in its file, and of letters only how wide they are. */
function strict2D(context: OffscreenCanvasRenderingContext2D): object {
  const { measureText, drawImage } = context;
  const font = Object.getOwnPropertyDescriptor(OffscreenCanvasRenderingContext2D.prototype, 'font')!;
  Object.defineProperty(context, 'font', {
    get: font.get,
    set(css: string) {
      const [, size, family] = /^([\d.]+px) ([\w-]+)$/.exec(css) ?? [];
      if (!family) console.error('No host reads this font:', css);
      // What the font lacks comes from the system's, which looks different at a glance.
      font.set!.call(context, `${size} ${family}, serif`);
    },
  });
  return Object.assign(context, {
    measureText: (text: string) => ({ width: measureText.call(context, text).width }),
    drawImage: (...args: unknown[]) => (drawImage as (...args: unknown[]) => void).apply(context, args.map(pixelsOf)),
  });
}
