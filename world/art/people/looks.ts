export type HairStyle = 'short' | 'bob' | 'long' | 'bun' | 'twin' | 'curly' | 'tail';
export type Hat = 'cap' | 'sun' | 'ranger' | 'top' | 'bow';
export type Prop = 'gift' | 'balloon' | 'camera' | 'pack';

/** What a person looks like; everything that isn't named here is the same for all. */
export interface Look {
  child?: boolean;
  skin: string;
  hair: string;
  style: HairStyle;
  top: string;
  bottom: string;
  dress?: boolean;
  /** Colour of stripes on the top. */
  stripe?: string;
  scarf?: string;
  apron?: string;
  /** Colour of a curl on the chest. */
  badge?: string;
  hat?: Hat;
  hatColour?: string;
  prop?: Prop;
  propColour?: string;
}

const skin = { fair: '#FFD9B5', sand: '#F2BC8F', tan: '#C98A62', brown: '#A46E54' };
const hair = {
  black: '#4A3340',
  brown: '#7A4A3A',
  copper: '#C97B3D',
  blond: '#E8B65A',
  violet: '#8A5A86',
  white: '#E9E2D6',
};

/** Visitors by the name of their figure. A number tells variants of one kind apart. */
export const visitors: Record<string, Look> = {
  man: {
    skin: skin.fair,
    hair: hair.black,
    style: 'short',
    top: '#F0715A',
    bottom: '#3F5F8C',
    hat: 'cap',
    hatColour: '#4FB0C9',
    prop: 'pack',
    propColour: '#4FB0C9',
  },
  man2: { skin: skin.brown, hair: hair.black, style: 'curly', top: '#5FBF8F', bottom: '#7A4B3C', stripe: '#E9F5D0' },
  man3: {
    skin: skin.fair,
    hair: hair.white,
    style: 'short',
    top: '#E9A24B',
    bottom: '#7B5A4A',
    hat: 'ranger',
    hatColour: '#C98F5E',
    scarf: '#E0524D',
  },
  man4: {
    skin: skin.tan,
    hair: hair.brown,
    style: 'short',
    top: '#F2C14E',
    bottom: '#4F6F5A',
    hat: 'cap',
    hatColour: '#7DB843',
    prop: 'camera',
  },
  man5: { skin: skin.fair, hair: hair.copper, style: 'curly', top: '#57B9E2', bottom: '#6B5A86', stripe: '#FFF4DC' },
  woman: {
    skin: skin.fair,
    hair: hair.brown,
    style: 'bob',
    top: '#57B8AC',
    bottom: '#46608F',
    hat: 'sun',
    hatColour: '#F7D38B',
    prop: 'camera',
  },
  woman2: { skin: skin.sand, hair: hair.brown, style: 'bun', top: '#8C7BD0', bottom: '#574A86' },
  woman3: {
    skin: skin.tan,
    hair: hair.black,
    style: 'tail',
    top: '#F2B63D',
    bottom: '#46608F',
    hat: 'cap',
    hatColour: '#F0715A',
  },
  woman4: { skin: skin.brown, hair: hair.black, style: 'curly', top: '#F58FA0', bottom: '#C95F77', dress: true },
  guest: {
    skin: skin.sand,
    hair: hair.white,
    style: 'short',
    top: '#8563B8',
    bottom: '#5C4484',
    scarf: '#FFC145',
    hat: 'top',
    hatColour: '#5D3F86',
    prop: 'gift',
    propColour: '#57BFB2',
  },
  onlooker: { skin: skin.fair, hair: hair.copper, style: 'long', top: '#FFC857', bottom: '#C9744F', dress: true },
  onlooker2: { skin: skin.sand, hair: hair.black, style: 'long', top: '#6CA9E0', bottom: '#46608F', scarf: '#FFF1CB' },
  onlooker3: {
    skin: skin.tan,
    hair: hair.brown,
    style: 'short',
    top: '#FFF1D2',
    bottom: '#6F8A4E',
    stripe: '#F0857A',
    prop: 'pack',
    propColour: '#8FBF5A',
  },
  child: {
    child: true,
    skin: skin.fair,
    hair: hair.black,
    style: 'twin',
    top: '#FF9D5C',
    bottom: '#E07B4A',
    dress: true,
    stripe: '#FFE2A8',
    prop: 'balloon',
    propColour: '#F0715A',
  },
  child4: {
    child: true,
    skin: skin.brown,
    hair: hair.black,
    style: 'curly',
    top: '#8FD04C',
    bottom: '#46608F',
    stripe: '#FFF4DC',
    prop: 'balloon',
    propColour: '#FFC145',
  },
  child2: {
    child: true,
    skin: skin.fair,
    hair: hair.blond,
    style: 'short',
    top: '#5AB4DE',
    bottom: '#E0664F',
    stripe: '#FFFFFF',
  },
  child3: {
    child: true,
    skin: skin.sand,
    hair: hair.violet,
    style: 'bob',
    top: '#F58FA0',
    bottom: '#D96A86',
    dress: true,
    hat: 'bow',
    hatColour: '#E0524D',
  },
};

/** The ticket seller in the gate's window. */
export const seller: Look = {
  skin: skin.sand,
  hair: hair.copper,
  style: 'tail',
  top: '#FFF0CF',
  bottom: '#5D7F4B',
  apron: '#6FAF4A',
  badge: '#FFE9B0',
  scarf: '#E0524D',
  hat: 'ranger',
  hatColour: '#7FB455',
};

/** Who keeps company at the shop. */
export const shopkeeper: Look = {
  skin: skin.sand,
  hair: hair.brown,
  style: 'short',
  top: '#FFF0CF',
  bottom: '#46608F',
  hat: 'cap',
  hatColour: '#F0715A',
};

/** Who explains the fishing. */
export const angler: Look = {
  skin: skin.fair,
  hair: hair.white,
  style: 'short',
  top: '#57B9E2',
  bottom: '#46608F',
  hat: 'sun',
  hatColour: '#FFCB57',
};
