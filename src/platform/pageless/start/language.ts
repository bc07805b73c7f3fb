// What the game needs of a browser's language and phones lack, though the hosts' developer tools have it.

class TextEncoder {
  encode(text: string): Uint8Array {
    const bytes: number[] = [];
    for (const character of text) {
      const code = character.codePointAt(0)!;
      if (code < 0x80) bytes.push(code);
      else if (code < 0x800) bytes.push(0xc0 | (code >> 6), continued(code));
      // Half a pair stands for no character.
      else if (code >= 0xd800 && code < 0xe000) bytes.push(0xef, 0xbf, 0xbd);
      else if (code < 0x10000) bytes.push(0xe0 | (code >> 12), continued(code >> 6), continued(code));
      else bytes.push(0xf0 | (code >> 18), continued(code >> 12), continued(code >> 6), continued(code));
    }
    return Uint8Array.from(bytes);
  }
}

const continued = (bits: number) => 0x80 | (bits & 0x3f);

class TextDecoder {
  decode(data: ArrayBuffer | Uint8Array): string {
    const bytes = data instanceof ArrayBuffer ? new Uint8Array(data) : data;
    const hasMark = bytes[0] === 0xef && bytes[1] === 0xbb && bytes[2] === 0xbf;
    let text = '';
    let codes: number[] = [];
    for (let at = hasMark ? 3 : 0; at < bytes.length; ) {
      const first = bytes[at++];
      const more = first < 0xc0 ? 0 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3;
      let code = more ? first & (0x3f >> more) : first;
      for (let i = 0; i < more; i += 1) code = (code << 6) | (bytes[at++] & 0x3f);
      codes.push(code < 0x110000 ? code : 0xfffd);
      // A call takes only so many arguments.
      if (codes.length < 4096) continue;
      text += String.fromCodePoint(...codes);
      codes = [];
    }
    return text + String.fromCodePoint(...codes);
  }
}

const digits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

function btoa(text: string): string {
  let written = '';
  for (let i = 0; i < text.length; i += 3) {
    const bits = (text.charCodeAt(i) << 16) | (text.charCodeAt(i + 1) << 8) | text.charCodeAt(i + 2);
    const four = [18, 12, 6, 0].map((shift) => digits[(bits >> shift) & 63]).join('');
    written += four.slice(0, text.length - i + 1).padEnd(4, '=');
  }
  return written;
}

const settled = Promise.resolve();

/** Errors of a task are the host's to report, as those of a timer are. */
function queueMicrotask(task: () => void): void {
  settled.then(task).catch((error) => {
    setTimeout(() => {
      throw error;
    });
  });
}

/** Holds on to its value, where the language can't do without. */
class StrongRef<Value> {
  constructor(private readonly _value: Value) {}

  deref(): Value {
    return this._value;
  }
}

class SilentRegistry {
  register(): void {}
  unregister(): void {}
}

/** By the names under which a browser offers them. */
export const language = {
  TextEncoder,
  TextDecoder,
  btoa,
  queueMicrotask,
  /** The game copies nothing but what came as JSON. */
  structuredClone: <Value>(value: Value): Value => JSON.parse(JSON.stringify(value)),
  WeakRef: typeof WeakRef === 'undefined' ? StrongRef : WeakRef,
  FinalizationRegistry: typeof FinalizationRegistry === 'undefined' ? SilentRegistry : FinalizationRegistry,
  navigator: { userAgent: '' },
  performance: { now: () => Date.now(), mark() {}, measure() {} },
};

/** Newer functions of the language's own objects. */
export function completeLanguage(): void {
  const add = (owner: object, name: string, value: unknown) => {
    if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true });
  };
  const at = function (this: ArrayLike<unknown>, index: number) {
    return this[index < 0 ? this.length + index : index];
  };
  const lists = [Array, String, Uint8Array, Uint16Array, Uint32Array, Int32Array, Float32Array];
  for (const list of lists) add(list.prototype, 'at', at);
  add(
    Array.prototype,
    'findLastIndex',
    function (this: unknown[], test: (value: unknown, i: number, all: unknown) => boolean) {
      for (let i = this.length - 1; i >= 0; i -= 1) if (test(this[i], i, this)) return i;
      return -1;
    },
  );
  add(Array.prototype, 'findLast', function (this: unknown[], test: (value: unknown) => boolean) {
    return this[this.findLastIndex(test)];
  });
  const hasOwn = (owner: object, key: PropertyKey) => Object.getOwnPropertyDescriptor(owner, key) !== undefined;
  add(Object, 'hasOwn', hasOwn);
}
