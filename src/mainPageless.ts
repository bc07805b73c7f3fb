import './engine/host/globals';
// Hosts without a page allow no code made of texts, which pixi.js would use for its shaders.
import 'pixi.js/unsafe-eval';
import { IdleVornGame } from './boot/IdleVornGame';
import { laya_entry } from './boot/laya_entry';
import type { Ground } from './platform/pageless/Ground';
import { standOn } from './platform/pageless/standOn';

standOn((globalThis as unknown as { ground: Ground }).ground);
laya_entry.enter(IdleVornGame);
