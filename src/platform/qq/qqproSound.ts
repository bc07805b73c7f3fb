import { type HostAudio, wxObject } from '../minigame/MiniGameHost';

/** Hosts allow about ten players; one stays free. */
const mostPlayers = 9;

/** Effects through the host's players, one for each sound: heard again, it starts over. */
export class qqproSound {
  /** The sound that was played last comes last. */
  private readonly _players = new Map<string, HostAudio>();

  playSound(url: string, volume: number): void {
    const player = this._players.get(url) ?? this._create(url);
    this._players.delete(url);
    this._players.set(url, player);
    player.stop();
    player.volume = volume;
    player.play();
  }

  private _create(url: string): HostAudio {
    if (this._players.size === mostPlayers) this._dropOldest();
    const player = wxObject()!.createInnerAudioContext();
    player.src = url;
    return player;
  }

  private _dropOldest(): void {
    const [[url, player]] = this._players;
    this._players.delete(url);
    player.stop();
    player.destroy();
  }
}
