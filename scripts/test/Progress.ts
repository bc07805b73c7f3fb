import { relative } from 'node:path';
import type { Reporter, SerializedError, TestModule, TestSpecification } from 'vitest/node';

/** Lines of a difference: the others seldom tell more. */
const longest = 40;

/** Tells how far the tests are, each failure when it happens, and at the end once more what failed, a line each. */
export default class Progress implements Reporter {
  private _files = 0;
  private _done = 0;
  private _told = 0;
  private readonly _start = Date.now();
  private readonly _failed: string[] = [];

  onTestRunStart(files: readonly TestSpecification[]): void {
    this._files = files.length;
  }

  onTestModuleEnd(file: TestModule): void {
    this._done += 1;
    this._tellFailure(file.relativeModuleId, file.errors());
    for (const test of file.children.allTests('failed')) {
      this._tellFailure(`${file.relativeModuleId} > ${test.fullName}`, test.result().errors ?? []);
    }
    const tenths = Math.floor((10 * this._done) / this._files);
    if (tenths > this._told) console.log(`tests: ${this._done} of ${this._files} files, ${this._time}`);
    this._told = tenths;
  }

  onTestRunEnd(_files: readonly TestModule[], errors: readonly SerializedError[]): void {
    this._tellFailure('outside of a test', errors);
    if (this._failed.length) console.log(`\nFailed after ${this._time}:\n${this._failed.join('\n')}`);
    else console.log(`tests: fine, ${this._time}`);
  }

  private _tellFailure(name: string, errors: readonly SerializedError[]): void {
    if (!errors.length) return;
    const [{ stacks }] = errors;
    // The test's own line: what it calls stands above it.
    const line = stacks?.at(-1);
    const place = line ? ` (${relative('', line.file)}:${line.line})` : '';
    this._failed.push(`  ${name}${place}`);
    for (const { message, diff } of errors) {
      console.log(
        `\n${name}${place}\n${message}\n${String(diff ?? '')
          .split('\n')
          .slice(0, longest)
          .join('\n')}`,
      );
    }
  }

  private get _time(): string {
    const seconds = Math.round((Date.now() - this._start) / 1000);
    return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')} min`;
  }
}
