import type { SoundDef } from '../format/sound';

export const sounds: SoundDef[] = [];
