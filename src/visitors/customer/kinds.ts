/** How far a visit has come. */
export const CustomerState = {
  /** From the road's entry to the gate. */
  Enter: 0,
  /** In the queue before the closed gate. */
  Jam: 1,
  TourIn: 2,
  TourBack: 3,
  Exit: 4,
} as const;
export type CustomerState = (typeof CustomerState)[keyof typeof CustomerState];

/** What a visitor has come for; also the place of its looks in the configuration's `random`. */
export const CustomerUsage = {
  Normal: 0,
  /** Brings a reward. */
  Event: 1,
  /** Only wants to see a new vorn. */
  Onlooker: 2,
  /** Goes where its parent goes. */
  Child: 3,
} as const;
export type CustomerUsage = (typeof CustomerUsage)[keyof typeof CustomerUsage];

/** What the bubble over a visitor's head shows. */
export const CustomerEmotion = {
  /** No bubble. */
  Faceless: 0,
  Happy: 1,
  /** Coins that wait for a tap. */
  HappyAfter: 2,
  /** Diamonds for a video. */
  Adv: 3,
  /** An item; the emotion's data says which. */
  Item: 4,
} as const;
export type CustomerEmotion = (typeof CustomerEmotion)[keyof typeof CustomerEmotion];
