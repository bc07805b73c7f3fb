import type { ColourMatrix } from '../../engine/tree/Sprite';
import type { GObject } from '../../kit/GObject';

/** How bright red, green and blue look to the eye. */
const brightness = [0.213, 0.715, 0.072];
/** What a quarter turn through all hues adds. */
const quarterTurn = [-0.213, -0.715, 0.928, 0.143, 0.14, -0.283, -0.787, 0.715, 0.072];

/** Colour matrices for `colourFilters` of a node. */
export class ColorFilter {
  /** Scales the three channels. */
  static rgb(r: number, g: number, b: number): ColourMatrix {
    return matrix([r, 0, 0, 0, g, 0, 0, 0, b]);
  }

  /** 0 is grey, 1 the picture as it is. */
  static saturate(v: number): ColourMatrix {
    return matrix(awayFromGrey(v));
  }

  /** Turns all hues by so many radians. */
  static hueRotate(v = 0): ColourMatrix {
    return matrix(awayFromGrey(Math.cos(v)).map((value, i) => value + Math.sin(v) * quarterTurn[i]));
  }

  /** -100 is black, 0 the picture as it is, 100 white. */
  static brightness(v = 0): ColourMatrix {
    return matrix([1, 0, 0, 0, 1, 0, 0, 0, 1], (255 * v) / 100);
  }
}

/** Tints UI objects without touching their own colours. */
export class ColorUtil {
  /** "#rrggbb" or "#rrggbbaa", with or without the "#", as parts of 1. */
  static parseColorString(colour: string): { r: number; g: number; b: number; a: number } {
    const digits = colour.replace('#', '');
    const part = (at: number) => Number.parseInt(digits.slice(at, at + 2), 16) / 255;
    return { r: part(0), g: part(2), b: part(4), a: digits.length > 6 ? part(6) : 1 };
  }

  static setWidgetColor(target: GObject, colour: string): void {
    const { r, g, b } = ColorUtil.parseColorString(colour);
    target.displayObject.colourFilters = [ColorFilter.rgb(r, g, b)];
  }

  /** Back to the object's own colour, which every kind of object draws by itself. */
  static applyWidgetDefaultColor(target: GObject): void {
    target.displayObject.colourFilters = null;
  }
}

/** From the nine weights of three channels; the offset is added to each of them. */
function matrix(weights: number[], offset = 0): ColourMatrix {
  const [rr, rg, rb, gr, gg, gb, br, bg, bb] = weights;
  return [rr, rg, rb, 0, offset, gr, gg, gb, 0, offset, br, bg, bb, 0, offset, 0, 0, 0, 1, 0];
}

/** Weights between the grey picture at 0 and the coloured one at 1. */
function awayFromGrey(v: number): number[] {
  return Array.from({ length: 9 }, (_, i) => brightness[i % 3] * (1 - v) + (i % 4 ? 0 : v));
}
