import type { GroundCanvas, GroundPicture } from '../Ground';

// What mini-game hosts offer below the game: canvases, files, letters, touches and the keyboard. What the game itself asks them
// for stands in `minigame/MiniGameHost.ts`.

export interface HostImage extends GroundPicture {
  src: string;
  onload: (() => void) | null;
  onerror: (() => void) | null;
}

export interface HostTouch {
  identifier: number;
  clientX?: number;
  clientY?: number;
  screenX?: number;
  screenY?: number;
}

export interface HostWindow {
  windowWidth: number;
  windowHeight: number;
  pixelRatio: number;
}

export interface HostFiles {
  readFile(record: { filePath: string; success: (file: { data: ArrayBuffer }) => void; fail: () => void }): void;
  writeFile(record: { filePath: string; data: ArrayBuffer; success: () => void; fail: () => void }): void;
  unlink(record: { filePath: string }): void;
}

/** Some hosts tell how far they are with a sub-package. */
interface PartTask {
  onProgressUpdate?(listener: () => void): void;
}

type OnTouch = (listener: (event: { changedTouches: HostTouch[] }) => void) => void;
type OnTyped = (listener: (field: { value: string }) => void) => void;

export interface GroundHost {
  readonly env: { USER_DATA_PATH: string };
  /** The first one is the screen. */
  createCanvas(): GroundCanvas;
  createImage(): HostImage;
  getFileSystemManager(): HostFiles;
  loadSubpackage(record: { name: string; success: () => void; fail: () => void }): PartTask | undefined;
  /** Answers the family that the file names; null for a file that it can't use. */
  loadFont(path: string): string | null;
  /** Older hosts know the other one only. */
  getWindowInfo?(): HostWindow;
  getSystemInfoSync(): HostWindow;
  onWindowResize?(listener: () => void): void;
  onHide?(listener: () => void): void;
  onTouchStart: OnTouch;
  onTouchMove: OnTouch;
  onTouchEnd: OnTouch;
  onTouchCancel: OnTouch;
  showKeyboard(record: {
    defaultValue: string;
    maxLength: number;
    multiple: boolean;
    confirmHold: boolean;
    confirmType: string;
    fail: () => void;
  }): void;
  hideKeyboard(record: object): void;
  onKeyboardInput: OnTyped;
  onKeyboardConfirm: OnTyped;
  onKeyboardComplete: OnTyped;
  offKeyboardInput: OnTyped;
  offKeyboardConfirm: OnTyped;
  offKeyboardComplete: OnTyped;
}
