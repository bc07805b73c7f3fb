import { IdleVornGame } from '../../src/boot/IdleVornGame';
import { laya_entry } from '../../src/boot/laya_entry';
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { VornPark } from '../../src/park/VornPark';

/** Milliseconds of a frame on most screens. */
export const frame = 1000 / 60;

let opened: Promise<void> | null = null;

/** The whole game with a park at its end; from then on it moves by `engine.step` only. */
export function openPark(): Promise<void> {
  opened ??= new Promise((done) => {
    // A small picture: what the graphics card has to do isn't measured, and here it does it without a card.
    Object.assign(document.getElementById('game')!.style, { width: '45px', height: '80px' });
    localStorage.clear();
    localStorage.setItem('_login_code', JSON.stringify({ type: 'string', value: `play_complete_${Date.now()}` }));
    laya_entry.enter(IdleVornGame);
    const look = setInterval(() => {
      if (!laya_entry.me?.inited) return;
      clearInterval(look);
      engine.stop();
      done(lookAround());
    }, 50);
  });
  return opened;
}

/** The first visit to a page fetches the pictures and figures of those who live there. */
async function lookAround(): Promise<void> {
  for (let page = 0; page < VornPark.me.buildingNum; page += 1) {
    VornPark.me.locateBuilding(page);
    await settle();
  }
}

/** Lets frames pass until nothing is on its way. Pictures are read beside the game: without a pause none would ever come. */
export async function settle(): Promise<void> {
  for (let quiet = 0; quiet < 5; quiet = loader.busy ? 0 : quiet + 1) {
    engine.step(frame);
    await new Promise((done) => setTimeout(done, 5));
  }
}
