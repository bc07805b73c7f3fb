import { network } from '../src/engine/host/network';
import { frameClock } from '../src/foundation/FrameClock';
import { BGAsk } from '../src/link/BGAsk';
import { StorageEntry } from '../src/link/store/StorageEntry';
import { Platform } from '../src/platform/Platform';

/** A player of years: 300 KB of role data, a third of it in the park's buildings. */
function longPlayed(): Record<string, unknown> {
  const list = (length: number) => Array.from({ length }, (_, id) => ({ id, level: id % 60, income: id * 1234.5 }));
  const records = Object.fromEntries(Array.from({ length: 20 }, (_, i) => [`_pr_group${i}`, { items: list(250) }]));
  return { __save_count: 1, ...records, _SSDScene: { buildings: list(2500) } };
}

function open(): typeof StorageEntry.remote {
  Platform.init({ createRankPolicy: () => null });
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
  network.send = (_request, done) => {
    setTimeout(() => done({ how: 'load', status: 200, statusText: '', data: {} }));
    return () => {};
  };
  StorageEntry.init(longPlayed());
  return StorageEntry.remote;
}

function time(run: () => void): number {
  const start = performance.now();
  run();
  return performance.now() - start;
}

/** What the game does all the time while somebody plays: each figure is a part of one frame. */
export async function measure(): Promise<Record<string, number>> {
  const remote = StorageEntry.remote ?? open();
  const park = remote.getValue('_SSDScene');
  const store = time(() => remote.setValue('_SSDScene', park));
  const keep = time(() => frameClock.step(1000));
  const upload = time(() => remote._SaveData());
  await new Promise((done) => setTimeout(done, 20));
  return {
    'KB of role data': JSON.stringify(remote.roleData).length / 1024,
    'ms to store the park': store,
    'ms each second, to keep all on the device': keep,
    'ms each 15 seconds, to upload the park': upload,
  };
}
