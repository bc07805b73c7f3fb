import type { Area } from '../../names';

/** The tones of a part of the park, each from its light to its dark neighbour. */
export interface Land {
  sky: readonly [high: string, middle: string, low: string];
  /** The light that lies on all that is far, and how strong it is. */
  sun: readonly [string, number];
  rock: string;
  /** Wooded hills behind the fence, the farther first. */
  hills: readonly [string, string];
  ground: string;
  /** What grows or lies in small tufts on it. */
  tuft: string;
  /** Patches that the sun has found. */
  sunny: string;
  /** Colours of what shines between the tufts; snow glitters instead. */
  flowers: readonly string[];
  fence: string;
  road: string;
  roadEdge: string;
  pebbles: readonly [string, string];
  /** The strip between road and earth: its top and its overhang. */
  lip: readonly [string, string];
}

export const lands: Record<Area, Land> = {
  meadow: {
    sky: ['#7FCFD6', '#C3EBD3', '#FFF2CB'],
    sun: ['#FFE7A0', 0.34],
    rock: '#F2CFA4',
    hills: ['#C6E2A4', '#A9D27D'],
    ground: '#B4D668',
    tuft: '#8DBF4C',
    sunny: '#F2F0A0',
    flowers: ['#FFFFFF', '#FFD15C', '#FF9C8C', '#FFFFFF'],
    fence: '#DFA365',
    road: '#F8DFB0',
    roadEdge: '#D9A86C',
    pebbles: ['#EBC58C', '#FFF0CB'],
    lip: ['#A9D460', '#7FB449'],
  },
  desert: {
    sky: ['#7CCAD6', '#CFE6D8', '#FFE2B6'],
    sun: ['#FFE7A0', 0.3],
    rock: '#EBAF86',
    hills: ['#F5DAA4', '#F0CB8B'],
    ground: '#F2CC84',
    tuft: '#D9A45A',
    sunny: '#FFEDB4',
    flowers: ['#FF9C8C', '#F58FA0', '#FFFFFF'],
    fence: '#C98A5A',
    road: '#FBE9C6',
    roadEdge: '#D79C62',
    pebbles: ['#EFCF9C', '#FFF7E0'],
    lip: ['#F3CE88', '#D9A25C'],
  },
  snow: {
    sky: ['#7DB9E4', '#BFE0F0', '#FFF0DC'],
    sun: ['#FFEBD2', 0.24],
    rock: '#A9BCDF',
    hills: ['#DDEAF6', '#C9DFF2'],
    ground: '#E0EEF8',
    tuft: '#A9CBE6',
    sunny: '#FFFFFF',
    flowers: [],
    fence: '#B98560',
    road: '#F8E9D0',
    roadEdge: '#B9C9E0',
    pebbles: ['#EBD5B8', '#FFFAF0'],
    lip: ['#F6FAFC', '#B7D3EA'],
  },
};
