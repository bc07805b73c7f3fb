/** The folders that hosts fetch when their first file is asked for, each a sub-package. All else comes with the game's script. */
export const parts = ['UI', 'img', 'rig', 'sound', 'fossil', 'effect'] as const;

/** Music begins with the park, and the park with its figures: both are on their way at once. */
export const together: Partial<Record<string, readonly string[]>> = { rig: ['sound'] };
