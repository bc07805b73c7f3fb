import { afterEach, expect, it, vi } from 'vitest';
import { type HttpRequest, network } from '../../engine/host/network';
import { display } from '../../engine/host/screen';
import { pointer } from '../../engine/pointer/Pointer';
import { Input } from '../../engine/text/Input';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import type { HostRequest } from '../minigame/MiniGameHost';
import type { Ground, GroundField } from './Ground';
import { standOn } from './standOn';

const bytes = (text: string) => new TextEncoder().encode(text).buffer as ArrayBuffer;

/** A host whose package holds two files; its network answers with the address. */
function open(more: Partial<Ground> = {}) {
  const files: Record<string, string> = { 'local/a.json': '{"a":1}', torn: '{' };
  const ground = { readFile: (path, done) => done(files[path] ? bytes(files[path]) : null), ...more } as Ground;
  const request = ({ url, complete }: HostRequest) => {
    if (url.includes('lost')) complete({ errMsg: 'request:fail' });
    else complete({ data: bytes(url), statusCode: url.includes('gone') ? 404 : 200 });
  };
  vi.stubGlobal('wx', { request });
  standOn({ ...ground, canvas: { width: 1, height: 1, getContext: () => null } });
}

afterEach(() => vi.unstubAllGlobals());

it.each<[HttpRequest, object]>([
  [
    { url: 'local/a.json', reply: 'json' },
    { how: 'load', status: 200, data: { a: 1 } },
  ],
  [
    { url: 'torn', reply: 'json' },
    { how: 'load', status: 200, data: undefined },
  ],
  [
    { url: 'missing.png', reply: 'blob' },
    { how: 'load', status: 404, data: undefined },
  ],
  [{ url: 'https://cdn/a' }, { how: 'load', status: 200, data: 'https://cdn/a' }],
  [{ url: 'https://cdn/gone' }, { how: 'load', status: 404 }],
  [{ url: 'https://cdn/lost' }, { how: 'error', status: 0, data: undefined }],
])('reads files of the package and of a server: %o', async (request, expected) => {
  open();
  const done = vi.fn();
  const abort = network.send(request, done);
  expect(done).not.toHaveBeenCalled();
  abort();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect(done.mock.calls[0][0]).toMatchObject(expected);
});

it('takes away the fingers that are on the screen when the player leaves the game', () => {
  let touch: Parameters<Ground['onTouch']>[0];
  let hide: () => void;
  const window = { width: 360, height: 640, pixelRatio: 1 };
  open({ window, onTouch: (listener) => (touch = listener), onHide: (listener) => (hide = listener) });
  display.open({} as HTMLCanvasElement, stage, pointer);
  const gone: number[] = [];
  stage.on(Event.MOUSE_OUT, gone, ({ touchId }: Event) => gone.push(touchId));
  touch!(
    'press',
    [1, 2].map((id) => ({ id, x: 100 * id, y: 100 })),
  );
  hide!();
  expect(gone).toEqual([2, 3]);
});

it('takes what the player types on the host’s keyboard, until either side closes it', () => {
  const close = vi.fn();
  let keyboard: [GroundField, (text: string) => void, () => void];
  open({
    edit: (...asked) => {
      keyboard = asked;
      return close;
    },
  });
  const field = new Input();
  field.maxLength = 3;
  field.focus = true;
  keyboard![1]('沃恩乐园');
  expect(field.text).toBe('沃恩乐');
  keyboard![2]();
  expect(field.focus).toBe(false);
  expect(close).not.toHaveBeenCalled();
  field.focus = true;
  field.focus = false;
  expect(close).toHaveBeenCalledOnce();
});
