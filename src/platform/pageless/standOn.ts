import { fontFiles } from '../../engine/host/fontFiles';
import { frames } from '../../engine/host/frames';
import { type NativeSocket, network } from '../../engine/host/network';
import { type DecodePicture, pictures } from '../../engine/host/pictures';
import { display } from '../../engine/host/screen';
import { textEditor } from '../../engine/host/textEditor';
import {
  type Adapter,
  CanvasSource,
  DOMAdapter,
  GlTextureSystem,
  getTestContext,
  glUploadImageResource,
  type ICanvas,
  ImageSource,
  isWebGLSupported,
} from '../../engine/pixi';
import { Text } from '../../engine/text/Text';
import { wxObject } from '../minigame/MiniGameHost';
import { WSocket } from '../WSocket';
import { wxWebSocket } from '../wechat/wxWebSocket';
import type { Ground, GroundCanvas } from './Ground';
import { GroundDisplay } from './GroundDisplay';
import { GroundTextEditor } from './GroundTextEditor';
import { groundFiles } from './groundFiles';
import { groundFonts } from './groundFonts';

/** Puts the host's functions in the place of the browser's. To be called before the game starts. */
export function standOn(ground: Ground): void {
  const canvases = canvasesOf(ground);
  // pixi.js tries out once what WebGL can do here. On these hosts the screen is the only canvas that has it.
  DOMAdapter.set({ ...canvases, createCanvas: () => ground.canvas as unknown as ICanvas });
  if (isWebGLSupported()) getTestContext();
  DOMAdapter.set(canvases);
  GlTextureSystem.uploadExtensions.image = pictureUploader;
  // pixi.js knows canvases by the classes that a page has for them.
  CanvasSource.test = (resource): resource is ICanvas => typeof resource?.getContext === 'function';
  const canvas = withEvents(ground.canvas) as unknown as HTMLCanvasElement;
  Object.assign(display, {
    findCanvas: () => canvas,
    open: (_, stage, pointer) => new GroundDisplay(ground, stage, pointer),
    unveil: () => {},
    surround: () => {},
    write: (content) => wxObject()?.showModal?.({ title: '提示', content, showCancel: false }),
    reopen: () => {},
  } satisfies typeof display);
  frames.find = () => (callback) => ground.requestFrame(callback);
  network.send = groundFiles(ground);
  network.openSocket = openHostSocket;
  pictures.decode = picturesOf(ground);
  Text.defaultFont = 'Noto Sans SC';
  Object.assign(fontFiles, groundFonts(ground));
  textEditor.current = ground.edit ? new GroundTextEditor((...field) => ground.edit!(...field)) : null;
}

/** In the form that WebGL 1 had, too: hosts promise no other for their pictures. */
const pictureUploader: typeof glUploadImageResource = {
  id: 'image',
  upload: (source, texture, gl, _version, ...rest) => glUploadImageResource.upload(source, texture, gl, 1, ...rest),
};

/** pixi.js asks for canvases here, and for little else. */
function canvasesOf(ground: Ground): Adapter {
  const none = () => {
    throw new Error('There is no page.');
  };
  // Every context of this host is a WebGL 2 one.
  class OldContext {}
  return {
    createCanvas: (width = 1, height = 1) => withEvents(ground.makeCanvas(width, height)) as unknown as ICanvas,
    getWebGLRenderingContext: () => OldContext as unknown as typeof WebGLRenderingContext,
    getNavigator: () => ({ userAgent: '', gpu: null }),
    getBaseUrl: () => '',
    getFontFaceSet: () => null,
    getCanvasRenderingContext2D: none,
    createImage: none,
    fetch: none,
    parseXML: none,
  };
}

/** The host's socket in the shape of a browser's. */
function openHostSocket(url: string): NativeSocket {
  const socket = new wxWebSocket(url);
  const native: NativeSocket = {
    binaryType: '',
    onopen: null,
    onmessage: null,
    onclose: null,
    onerror: null,
    send: (data) => socket.send(data as string),
    close: () => socket.close(),
  };
  socket.on(WSocket.OPEN, null, (event) => native.onopen?.(event as never));
  socket.on(WSocket.MESSAGE, null, (data) => native.onmessage?.({ data } as never));
  socket.on(WSocket.CLOSE, null, (event) => native.onclose?.(event as never));
  socket.on(WSocket.ERROR, null, (error) => native.onerror?.(error as never));
  return native;
}

/** Both libraries listen for a lost context, also where nobody tells of one. */
function withEvents(canvas: GroundCanvas): GroundCanvas {
  try {
    canvas.addEventListener ??= () => {};
    canvas.removeEventListener ??= () => {};
  } catch {
    // The host's own canvas takes nothing new. Only the screen's is listened to.
  }
  return canvas;
}

function picturesOf(ground: Ground): DecodePicture {
  return (file, done) =>
    ground.readPicture(file as ArrayBuffer, (picture) => {
      done(picture && new ImageSource({ resource: picture as ImageBitmap }));
    });
}
