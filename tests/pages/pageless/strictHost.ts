import type { GroundHost } from '../../../src/platform/pageless/start/GroundHost';
import { StrictCanvas, StrictImage } from './canvases';
import type { Beginning } from './page';

type Listener = (event: never) => void;
interface Part {
  name: string;
  root: string;
}

/**
 * What a mini-game host offers below the game, as unkind as its documentation allows: files by their path only, those of a
 * sub-package once it is there, one screen. `tell` is for what the player does.
 */
export function strictHost({ canvas, window, folder, host }: Beginning) {
  const listeners: Record<string, Listener[]> = {};
  const tell = (name: string, event: unknown) => {
    for (const listener of [...(listeners[name] ?? [])]) listener(event as never);
  };
  const written = new Map<string, ArrayBuffer>();
  const settings = JSON.parse(readScript('game.json'));
  // Toutiao reads only one of the two spellings.
  const parts: Part[] = host === 'tt' ? settings.subPackages : settings.subpackages;
  const missing = new Set(parts);
  let screen: OffscreenCanvas | null = canvas;

  /** Hosts load scripts at once. */
  function readScript(path: string): string {
    const request = new XMLHttpRequest();
    request.open('GET', folder + path, false);
    request.send();
    if (request.status !== 200) throw new Error(`No script: ${path}`);
    return request.responseText;
  }

  async function fetchFile(path: string): Promise<Response> {
    if (written.has(path)) return new Response(written.get(path));
    const isThere = ![...missing].some(({ root }) => path.startsWith(root));
    const reply = isThere && /^\w/.test(path) && !path.includes(':') ? await fetch(folder + path) : null;
    if (!reply?.ok) throw new Error(`No such file: ${path}`);
    return reply;
  }

  const on = (name: string) => (listener: Listener) => void (listeners[name] ??= []).push(listener);
  const off = (name: string) => (listener: Listener) => {
    listeners[name] = (listeners[name] ?? []).filter((other) => other !== listener);
  };

  const functions: GroundHost = {
    env: { USER_DATA_PATH: 'user:/' },
    createCanvas() {
      const made = new StrictCanvas(screen ?? new OffscreenCanvas(window.width, window.height), screen !== null);
      screen = null;
      return made;
    },
    createImage: () => new StrictImage(fetchFile),
    getFileSystemManager: () => ({
      readFile: ({ filePath, success, fail }) => {
        fetchFile(filePath)
          .then((reply) => reply.arrayBuffer())
          .then((data) => success({ data }), fail);
      },
      writeFile: ({ filePath, data, success }) => {
        written.set(filePath, data);
        setTimeout(success);
      },
      unlink: ({ filePath }) => void written.delete(filePath),
    }),
    loadSubpackage({ name, success, fail }) {
      const part = [...missing].find((other) => other.name === name);
      setTimeout(() => {
        if (!part) return fail();
        missing.delete(part);
        run(`${part.root}game.js`);
        success();
      }, 50);
      return { onProgressUpdate: () => {} };
    },
    loadFont(path) {
      const request = new XMLHttpRequest();
      request.open('GET', folder + path, false);
      request.responseType = 'arraybuffer';
      request.send();
      if (request.status !== 200 || !path.endsWith('.ttf')) return null;
      const family = familyOf(new DataView(request.response));
      (self as unknown as { fonts: FontFaceSet }).fonts.add(new FontFace(family, request.response));
      return family;
    },
    getSystemInfoSync: () => ({
      windowWidth: window.width,
      windowHeight: window.height,
      pixelRatio: window.pixelRatio,
    }),
    onTouchStart: on('TouchStart'),
    onTouchMove: on('TouchMove'),
    onTouchEnd: on('TouchEnd'),
    onTouchCancel: on('TouchCancel'),
    showKeyboard: ({ defaultValue }) => console.info('keyboard', defaultValue),
    hideKeyboard: () => setTimeout(() => tell('KeyboardComplete', { value: '' })),
    onKeyboardInput: on('KeyboardInput'),
    onKeyboardConfirm: on('KeyboardConfirm'),
    onKeyboardComplete: on('KeyboardComplete'),
    offKeyboardInput: off('KeyboardInput'),
    offKeyboardConfirm: off('KeyboardConfirm'),
    offKeyboardComplete: off('KeyboardComplete'),
  };
  let run: (path: string) => unknown = () => {};
  /** Scripts are run by who knows what they may see. */
  const runWith = (runner: typeof run) => {
    run = runner;
  };
  return { functions, tell, readScript, runWith };
}

/** As Windows' entry in the font's name table says it. */
function familyOf(font: DataView): string {
  for (let entry = 12; entry < 12 + font.getUint16(4) * 16; entry += 16) {
    if (font.getUint32(entry) !== 0x6e616d65) continue;
    const names = font.getUint32(entry + 8);
    const texts = names + font.getUint16(names + 4);
    for (let name = names + 6; name < texts; name += 12) {
      if (font.getUint16(name) !== 3 || font.getUint16(name + 6) !== 1) continue;
      const start = texts + font.getUint16(name + 10);
      const codes = Array.from({ length: font.getUint16(name + 8) / 2 }, (_, i) => font.getUint16(start + i * 2));
      return String.fromCharCode(...codes);
    }
  }
  throw new Error('A font without a family');
}
