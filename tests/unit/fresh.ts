import { vi } from 'vitest';
import { BrowserAdapter, DOMAdapter } from '../../src/engine/pixi';

// One process runs many test files. Packages such as pixi stay loaded; the game's own modules begin anew with each file.
DOMAdapter.set(BrowserAdapter);
vi.resetModules();
