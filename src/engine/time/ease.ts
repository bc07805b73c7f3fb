/** Value at a moment of a motion: elapsed time, start value, change, duration. */
export type EaseFunction = (elapsed: number, start: number, change: number, duration: number) => number;

/** The curves by the names that screen sources use; `backOut` and its like also take an overshoot, `elasticOut` amplitude and period. */
export declare const ease: Record<import('../../../world/format/screen').EaseName, EaseFunction>;
