import { type HostAudio, wxObject } from '../minigame/MiniGameHost';

/** With the one for music these are all that the host allows on Android. */
const effectPlayers = 9;

/** Sounds through the host's own players. */
export class wxSound {
  private readonly _effects: HostAudio[] = [];
  private _next = 0;
  private _music: HostAudio | null = null;

  /** When all players are busy, the oldest effect is cut short. */
  playSound(url: string, volume: number): void {
    this._effects[this._next] ??= wxObject()!.createInnerAudioContext();
    const player = this._effects[this._next];
    this._next = (this._next + 1) % effectPlayers;
    player.src = url;
    player.stop();
    player.volume = volume;
    player.play();
  }

  /** Music that is on already goes on. */
  playMusic(url: string, volume: number): void {
    this._music ??= wxObject()!.createInnerAudioContext();
    const player = this._music;
    if (player.src !== url) {
      if (player.src) player.stop();
      Object.assign(player, { src: url, volume, autoplay: true, loop: true });
    }
    player.play();
  }

  stopMusic(): void {
    this._music?.stop();
  }

  pauseMusic(): void {
    this._music?.pause();
  }

  resumeMusic(): void {
    this._music?.play();
  }
}
