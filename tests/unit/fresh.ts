import { BrowserAdapter, DOMAdapter } from '../../src/engine/pixi';
import { endGame, freeConsole } from './endGame';

// One process runs many test files. Each finds the game as if it had just been loaded.
endGame();
freeConsole();
DOMAdapter.set(BrowserAdapter);
