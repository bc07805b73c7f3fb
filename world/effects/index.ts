import type { EffectDef } from '../format/effect';

export const effects: EffectDef[] = [];
