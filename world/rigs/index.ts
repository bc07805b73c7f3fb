import type { RigSource } from '../format/rig';

/** Every figure of the world. Built on request: drawing them all takes a while. */
export const rigs: { name: string; make: () => RigSource }[] = [];
