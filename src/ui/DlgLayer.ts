/** Where dialogs stand, from bottom to top. */
export const DlgLayer = {
  /** The park. */
  Scene: 0,
  Bottom: 1,
  Normal: 2,
  Upper: 3,
  /** Money bar and tips. */
  Top: 4,
  /** Guides, message boxes, the loading screen. */
  Topest: 5,
  LayerCount: 6,
} as const;

export type DlgLayer = (typeof DlgLayer)[keyof typeof DlgLayer];
