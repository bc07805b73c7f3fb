// What the shell around the game on Android and iOS offers to its scripts.

/** Methods of the shell by name. */
export interface NativeBridge {
  /** Answers nothing, or an error text for a method that the shell lacks. */
  call(method: string, ...args: unknown[]): unknown;
  callWithBack(callback: (answer: unknown) => void, method: string, ...args: unknown[]): void;
}

/** The runtime that the shell is built on. */
export interface Conch {
  config?: {
    /** JSON: devicename, phonemodel, os, osversion, resolution. */
    getDeviceInfo(): string;
    getAppVersion?(): unknown;
    /** Of the runtime itself. */
    getRuntimeVersion?(): string;
  };
  loadingView?: { loading(percent: number): void };
  exit?(): void;
}

interface ShellGlobals {
  conch?: Conch;
  PlatformClass?: { createClass(name: string): NativeBridge | null | undefined };
  document?: object;
  performance?: object;
}

const globals = globalThis as ShellGlobals;

export function conchObject(): Conch | undefined {
  return globals.conch;
}

export function createBridge(className: string): NativeBridge | null {
  return globals.PlatformClass?.createClass(className) ?? null;
}

/** The shell has no page: code that only looks whether something is there finds empty objects. */
export function fillMissingObjects(): void {
  globals.document ??= {};
  globals.performance ??= {};
}
