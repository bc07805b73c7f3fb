import type { SoundDef } from '../format/sound';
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

export const sounds: SoundDef[] = [
  music('park', park),
  music('battle', battle),
  music('fishing', fishing),
  call('click', click),
  call('coin', coin),
  call('chisel', chisel),
  call('break', crumble),
  call('hatch', hatch),
  call('levelup', levelUp),
  call('reward', reward),
  call('win', win),
  call('lose', lose),
  call('blow', blow),
  call('blow_heavy', heavyBlow),
  call('swish', swish),
  call('block', block),
  call('heal', heal),
  call('splash', splash),
  call('hop', hop),
  call('egg_crack', crack),
  call('egg_open', open),
];
