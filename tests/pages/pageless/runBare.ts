const language = [
  ...[
    'Object',
    'Array',
    'Boolean',
    'Number',
    'String',
    'Symbol',
    'BigInt',
    'Date',
    'RegExp',
    'Math',
    'JSON',
    'Reflect',
  ],
  ...['Proxy', 'Promise', 'Map', 'Set', 'WeakMap', 'WeakSet', 'WeakRef', 'FinalizationRegistry', 'Intl'],
  ...['Error', 'TypeError', 'RangeError', 'SyntaxError', 'ReferenceError', 'EvalError', 'URIError', 'AggregateError'],
  ...['ArrayBuffer', 'DataView', 'Int8Array', 'Uint8Array', 'Uint8ClampedArray', 'Int16Array', 'Uint16Array'],
  ...['Int32Array', 'Uint32Array', 'Float32Array', 'Float64Array', 'BigInt64Array', 'BigUint64Array'],
  ...['parseInt', 'parseFloat', 'isNaN', 'isFinite', 'NaN', 'Infinity', 'undefined'],
  ...['encodeURIComponent', 'decodeURIComponent', 'encodeURI', 'decodeURI'],
];

/** What the package needs beside the language, its host and its ground; see docs/architecture.md. */
const surroundings = {
  objects: ['console', 'performance', 'TextEncoder', 'TextDecoder'],
  functions: [
    ...['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
    ...['queueMicrotask', 'structuredClone', 'btoa'],
  ],
};

/**
 * Runs a script that sees the language, the few surroundings above and what it is given, and nothing else of this worker.
 * Code that is made of texts is refused, as hosts do. Answers the script's own global object.
 */
export function runBare(script: string, given: object): Record<string, unknown> {
  const whole = globalThis as unknown as Record<string, unknown>;
  const bare: Record<string, unknown> = {};
  for (let at: object = globalThis; at !== Object.prototype; at = Object.getPrototypeOf(at)) {
    for (const name of Object.getOwnPropertyNames(at)) bare[name] = undefined;
  }
  // The game looks whether there is one.
  delete bare.navigator;
  for (const name of [...language, ...surroundings.objects]) bare[name] = whole[name];
  for (const name of surroundings.functions) bare[name] = (whole[name] as () => void).bind(globalThis);
  const refuse = () => {
    throw new EvalError('No code from texts.');
  };
  bare.eval = refuse;
  bare.Function = new Proxy(Function, { construct: refuse, apply: refuse });
  Object.assign(bare, given, { globalThis: bare });
  new Function('bare', `with (bare) {\n${script}\n}`)(bare);
  return bare;
}
