import type { SoundDef } from '../format/sound';
import { takeNames } from '../names';
import { battle } from './battle';
import { block, blow, heal, heavyBlow, swish } from './blows';
import { chisel, click, coin, crumble, hatch, levelUp, lose, reward, win } from './calls';
import { fishing } from './fishing';
import { crack, hop, open, splash } from './games';
import { park } from './park';
import { type Piece, perform } from './score';

const music = (name: string, piece: Piece): SoundDef => ({
  name: `sound/${name}`,
  loops: true,
  render: (rate) => perform(piece, rate),
});

const call = (name: string, render: SoundDef['render']): SoundDef => ({ name: `sound/${name}`, render });

/** What is heard hundreds of times is played in several ways; the tables say which belong together. */
const takes = (name: string, render: (rate: number, take: number) => Float32Array): SoundDef[] =>
  takeNames(name).map((one, take) => call(one, (rate) => render(rate, take)));

export const sounds: SoundDef[] = [
  music('park', park),
  music('battle', battle),
  music('fishing', fishing),
  ...takes('click', click),
  ...takes('coin', coin),
  ...takes('chisel', chisel),
  ...takes('break', crumble),
  call('hatch', hatch),
  call('levelup', levelUp),
  ...takes('reward', reward),
  call('win', win),
  call('lose', lose),
  ...takes('blow', blow),
  call('blow_heavy', heavyBlow),
  call('swish', swish),
  call('block', block),
  call('heal', heal),
  call('splash', splash),
  ...takes('hop', hop),
  call('egg_crack', crack),
  call('egg_open', open),
];
