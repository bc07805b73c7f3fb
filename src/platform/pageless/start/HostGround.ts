import type { Ground, GroundCanvas, GroundField, GroundPicture, GroundTouch, TouchPhase } from '../Ground';
import { ask } from './ask';
import type { GroundHost, HostImage, HostTouch } from './GroundHost';
import { parts, together } from './parts';
import { SubPackage } from './SubPackage';

const phases = {
  onTouchStart: 'press',
  onTouchMove: 'move',
  onTouchEnd: 'release',
  onTouchCancel: 'cancel',
} as const satisfies Record<string, TouchPhase>;

/** Hosts know no "any number". */
const longestText = 1000;

/** Made into pictures or sounds by their path: their bytes would only be read twice. */
const usedByPath = /\.(png|jpg|mp3|wav)$/;

/** What the game stands on, out of the functions of a mini-game host. It is made before all else: the first canvas is the screen. */
export class HostGround implements Ground {
  readonly window = { width: 0, height: 0, pixelRatio: 1 };
  readonly canvas: GroundCanvas;
  private readonly _parts: Map<string, SubPackage>;
  /** The file that an empty buffer stands for. */
  private readonly _paths = new WeakMap<ArrayBuffer, string>();
  private _written = 0;
  /** Lets go of the keyboard, while somebody types. */
  private _stopTyping: (() => void) | null = null;

  constructor(private readonly _host: GroundHost) {
    this.canvas = screenOf(_host);
    this._parts = new Map(parts.map((name) => [name, new SubPackage(_host, name)]));
    this._measure();
  }

  /** Answers the host's own canvas, which it can save as a picture. */
  makeCanvas(width: number, height: number): GroundCanvas {
    return Object.assign(this._host.createCanvas(), { width, height });
  }

  requestFrame(callback: () => void): void {
    // Hosts don't agree on the unit of their time stamp.
    requestAnimationFrame(() => callback());
  }

  readFile(path: string, done: (bytes: ArrayBuffer | null) => void): void {
    const name = path.split('/')[0];
    for (const other of together[name] ?? []) this._parts.get(other)?.load(() => {});
    const read = () => {
      if (usedByPath.test(path)) {
        done(this._standFor(path));
        return;
      }
      ask((question) => this._host.getFileSystemManager().readFile(question), {
        filePath: path,
        success: ({ data }: { data: ArrayBuffer }) => done(data),
        fail: () => done(null),
      });
    };
    const part = this._parts.get(name);
    if (part) part.load((isHere) => (isHere ? read() : done(null)));
    else read();
  }

  readPicture(file: ArrayBuffer, done: (picture: GroundPicture | null) => void): void {
    const path = this._paths.get(file);
    if (path !== undefined) {
      this._show(path, done);
      return;
    }
    // What came over the network, such as a friend's face, lies in a file for as long as it takes.
    const filePath = `${this._host.env.USER_DATA_PATH}/picture${(this._written += 1)}`;
    const files = this._host.getFileSystemManager();
    const shown = (picture: GroundPicture | null) => {
      files.unlink({ filePath });
      done(picture);
    };
    ask((question) => files.writeFile(question), {
      filePath,
      data: file,
      success: () => this._show(filePath, shown),
      fail: () => done(null),
    });
  }

  addFont(file: string, done: (family: string | null) => void): void {
    done(this._readFont(file));
  }

  onTouch(listener: (phase: TouchPhase, touches: readonly GroundTouch[]) => void): void {
    for (const [name, phase] of Object.entries(phases)) {
      this._host[name as keyof typeof phases](({ changedTouches }) => listener(phase, changedTouches.map(toTouch)));
    }
  }

  onHide(listener: () => void): void {
    this._host.onHide?.(listener);
  }

  onResize(listener: () => void): void {
    this._host.onWindowResize?.(() => {
      this._measure();
      listener();
    });
  }

  edit({ text, maxLength, multiline }: GroundField, typed: (text: string) => void, done: () => void): () => void {
    const host = this._host;
    const wasTyping = this._stopTyping !== null;
    this._stopTyping?.();
    const take = ({ value }: { value: string }) => typed(value);
    const end = (last: { value: string }) => {
      // Forbidden words may be replaced only here.
      take(last);
      stop();
    };
    const stop = () => {
      this._stopTyping?.();
      done();
    };
    this._stopTyping = () => {
      host.offKeyboardInput(take);
      host.offKeyboardConfirm(take);
      host.offKeyboardComplete(end);
      this._stopTyping = null;
    };
    host.onKeyboardInput(take);
    host.onKeyboardConfirm(take);
    host.onKeyboardComplete(end);
    ask((question) => host.showKeyboard(question), {
      defaultValue: text,
      maxLength: maxLength || longestText,
      multiple: multiline,
      confirmHold: false,
      confirmType: 'done',
      // A keyboard that is still there may refuse to come.
      fail: () => wasTyping || stop(),
    });
    return () => host.hideKeyboard({});
  }

  /** Without its own letters the game writes with the phone's. */
  private _readFont(file: string): string | null {
    try {
      return this._host.loadFont(file) || null;
    } catch {
      return null;
    }
  }

  private _measure(): void {
    const { windowWidth, windowHeight, pixelRatio } = this._host.getWindowInfo?.() ?? this._host.getSystemInfoSync();
    Object.assign(this.window, { width: windowWidth, height: windowHeight, pixelRatio });
  }

  private _standFor(path: string): ArrayBuffer {
    const empty = new ArrayBuffer(0);
    this._paths.set(empty, path);
    return empty;
  }

  private _show(path: string, done: (picture: HostImage | null) => void): void {
    const image = this._host.createImage();
    image.onload = () => done(image);
    image.onerror = () => done(null);
    image.src = path;
  }
}

/** Older hosts count from the screen's corner, which is the window's in a game. */
const toTouch = ({ identifier, clientX, clientY, screenX = 0, screenY = 0 }: HostTouch): GroundTouch => ({
  id: identifier,
  x: clientX ?? screenX,
  y: clientY ?? screenY,
});

/** The host's screen with the only WebGL context there is. Whoever asks later gets it, too. */
function screenOf(host: GroundHost): GroundCanvas {
  const canvas = host.createCanvas();
  const gl = openWebGL(canvas);
  return {
    get width() {
      return canvas.width;
    },
    set width(width) {
      canvas.width = width;
    },
    get height() {
      return canvas.height;
    },
    set height(height) {
      canvas.height = height;
    },
    getContext: () => gl,
  };
}

function openWebGL(canvas: GroundCanvas): WebGL2RenderingContext | null {
  try {
    const options = { alpha: false, antialias: false, stencil: true };
    const gl = canvas.getContext('webgl2', options) as WebGL2RenderingContext | null;
    if (!gl) return null;
    // Whoever tries out what the device can do would throw the screen away afterwards.
    const getExtension = gl.getExtension.bind(gl) as (name: string) => unknown;
    gl.getExtension = (name: string) => (name === 'WEBGL_lose_context' ? null : getExtension(name)) as never;
    return gl;
  } catch {
    return null;
  }
}
