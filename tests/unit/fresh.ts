import fc from 'fast-check';
import { BrowserAdapter, DOMAdapter } from '../../src/engine/pixi';
import { endGame } from './endGame';

// One process runs many test files. Each finds the game as if it had just been loaded.
endGame();
DOMAdapter.set(BrowserAdapter);

// A game that was broken off may have left its console on the screen, where all later ones would write.
const { log, warn, error } = console;
const kept = globalThis as { realConsole?: Partial<Console> };
kept.realConsole ??= { log, warn, error };
Object.assign(console, kept.realConsole);

// What CI says is about the change, not about new dice.
if (process.env.CI) fc.configureGlobal({ seed: 1 });
