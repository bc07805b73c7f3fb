import { GameServer } from '../server/game/GameServer';
import { readSettings } from './settings';

/** The game's server for whoever develops it, and where it listens, as the settings are now. */
export function openGame() {
  const { game, ...place } = readSettings({ isPublic: false });
  return { ...place, game: new GameServer(game) };
}
