import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Clip, VoiceOptions } from '../../engine/host/audio';
import { Script } from '../standins/Director';
import { StandinAudio } from '../standins/StandinAudio';
import { StandinHost } from '../standins/StandinHost';
import { HostPlayers } from './HostPlayers';

let host: StandinHost;
let players: HostPlayers;

beforeEach(() => {
  host = new StandinHost('wx', new Script());
  vi.stubGlobal('wx', host);
  players = new HostPlayers(3);
});
afterEach(() => vi.unstubAllGlobals());

function play(url: string, more: Partial<VoiceOptions> = {}) {
  const ended = vi.fn();
  const options = { name: url, volume: 1, from: 0, endless: false, ended, ...more };
  const voice = players.play({ duration: 0, url } as Clip, options);
  return { voice, ended };
}
/**
 * Lists by position in `host.audios`, not by when a sound began.
 */
const sounding = () => host.audios.filter(({ playing }) => playing).map(({ src, volume }) => `${src} ${volume}`);

it('cuts the oldest effect short where all players are busy, and never the music', () => {
  play('park.mp3', { endless: true });
  const first = play('1.wav');
  play('2.wav', { volume: 0.5 });
  play('3.wav');
  // '3.wav' stands second because it took over the player of '1.wav', whose `ended` was called
  // when it was cut.
  expect(sounding()).toEqual(['park.mp3 1', '3.wav 1', '2.wav 0.5']);
  expect(first.ended).toHaveBeenCalledOnce();
  // Its player belongs to another sound by now.
  first.voice.volume = 0.1;
  first.voice.stop();
  expect(sounding()).toEqual(['park.mp3 1', '3.wav 1', '2.wav 0.5']);
});

it('gives a player back when its sound ends, and plays music again after a phone call', () => {
  const music = play('park.mp3', { endless: true });
  const effect = play('1.wav');
  host.audios[1].end();
  expect(effect.ended).toHaveBeenCalledOnce();
  play('2.wav');
  // '2.wav' reuses the player that '1.wav' gave back, so no third one is created.
  expect(host.audios).toHaveLength(2);
  // Pauses the players directly, as a phone call would, so the voices aren't told.
  for (const audio of host.audios) audio.pause();
  host.event('audioInterruptionEnd');
  expect(sounding()).toEqual(['park.mp3 1']);
  // Music paused or stopped through its voice must stay silent when an interruption ends.
  music.voice.pause();
  host.event('audioInterruptionEnd');
  expect(sounding()).toEqual([]);
  music.voice.resume(0.5);
  expect(sounding()).toEqual(['park.mp3 0.5']);
  music.voice.stop();
  host.event('audioInterruptionEnd');
  expect(sounding()).toEqual([]);
});

it('plays music that has failed again when the player comes back', () => {
  const errors: (() => void)[] = [];
  const create = () => Object.assign(new StandinAudio(), { onError: (listener: () => void) => errors.push(listener) });
  // `push` returns the new length, so one less is the index of the player just added.
  host.createInnerAudioContext = () => host.audios[host.audios.push(create()) - 1];
  const music = play('park.mp3', { endless: true });
  const effect = play('1.wav');
  for (const audio of host.audios) audio.pause();
  for (const fail of errors) fail();
  // A failure ends an effect for good, while music keeps its voice and can be resumed.
  expect([music, effect].map(({ ended }) => ended.mock.calls.length)).toEqual([0, 1]);
  music.voice.pause();
  music.voice.resume(1);
  expect(sounding()).toEqual(['park.mp3 1']);
});

it('lets the game go on where the host has no player to give', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  host.createInnerAudioContext = () => {
    throw new Error('busy');
  };
  // `play` must still return a voice that can be stopped, though no player stands behind it.
  expect(() => play('1.wav').voice.stop()).not.toThrow();
});
