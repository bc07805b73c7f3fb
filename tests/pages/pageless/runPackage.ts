const language = [
  ...['Object', 'Array', 'Boolean', 'Number', 'String', 'Symbol', 'BigInt', 'Date', 'RegExp', 'Math', 'JSON'],
  ...['Reflect', 'Promise', 'Map', 'Set', 'WeakMap', 'WeakSet'],
  ...['Error', 'TypeError', 'RangeError', 'SyntaxError', 'ReferenceError', 'EvalError', 'URIError'],
  ...['ArrayBuffer', 'DataView', 'Int8Array', 'Uint8Array', 'Uint8ClampedArray', 'Int16Array', 'Uint16Array'],
  ...['Int32Array', 'Uint32Array', 'Float32Array', 'Float64Array'],
  ...['parseInt', 'parseFloat', 'isNaN', 'isFinite', 'NaN', 'Infinity', 'undefined'],
  ...['encodeURIComponent', 'decodeURIComponent', 'encodeURI', 'decodeURI', 'console'],
];

type Module = { exports: unknown };

/**
 * Answers what runs the scripts of a package as hosts do: each file a module, in strict mode, that sees the older language and
 * what it is given, and nothing else of this worker.
 */
export function packageRunner(
  read: (path: string) => string,
  given: Record<string, unknown>,
): (path: string) => unknown {
  const hidden = new Set<string>();
  for (let at: object = globalThis; at !== Object.prototype; at = Object.getPrototypeOf(at)) {
    for (const name of Object.getOwnPropertyNames(at)) if (/^[\w$]+$/.test(name) && name !== 'eval') hidden.add(name);
  }
  for (const name of [...language, ...Object.keys(given)]) hidden.delete(name);
  const modules = new Map<string, Module>();
  const run = (path: string): unknown => {
    const known = modules.get(path);
    if (known) return known.exports;
    const module: Module = { exports: {} };
    modules.set(path, module);
    const require = (other: string) => run(new URL(other, `http://package/${path}`).pathname.slice(1));
    const names = ['require', 'module', 'exports', ...Object.keys(given), ...hidden];
    const code = `'use strict';${read(path)}\n//# sourceURL=${path}`;
    new Function(...names, code)(require, module, module.exports, ...Object.values(given));
    return module.exports;
  };
  return run;
}
