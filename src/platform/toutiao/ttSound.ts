/*
 * Plays short effects through host audio contexts, pooled by URL. A play takes a player whose
 * sound has ended, or else makes one; with six for the same URL, the one created first is stopped
 * and destroyed to make room.
 */
import type { HostAudio } from '../minigame/MiniGameHost';
import { ttObject } from './ToutiaoHost';

/** So often one sound may overlap itself. */
const mostPlayers = 6;

interface Player {
  audio: HostAudio;
  ended: boolean;
}

/** Effects through the host's players. */
export class ttSound {
  private readonly _players = new Map<string, Player[]>();

  playSound(url: string, volume: number): void {
    const players = this._players.get(url) ?? [];
    this._players.set(url, players);
    const player = players.find(({ ended }) => ended) ?? this._create(url, players);
    // Without this a reused player would still count as ended, and the next call would cut it
    // short.
    player.ended = false;
    player.audio.volume = volume;
    player.audio.play();
  }

  private _create(url: string, players: Player[]): Player {
    if (players.length === mostPlayers) {
      const { audio } = players.shift()!;
      audio.stop();
      audio.destroy();
    }
    const player = { audio: ttObject()!.createInnerAudioContext(), ended: false };
    player.audio.onEnded(() => {
      player.ended = true;
    });
    player.audio.src = url;
    players.push(player);
    return player;
  }
}
