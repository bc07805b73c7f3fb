import type { Ends, HostRectangle } from '../minigame/MiniGameHost';
import type { HostRecorder, ToutiaoHost } from '../toutiao/ToutiaoHost';
import { StandinHost } from './StandinHost';

/** Plays Toutiao, whose own object stands beside the one like WeChat's. Both are one here. */
export class StandinToutiao extends StandinHost implements ToutiaoHost {
  override login(record: Ends<{ code?: string; anonymousCode?: string }>): void {
    const { success, fail } = record;
    // A player who isn't logged in at the host still has an anonymous code.
    super.login({ success: ({ code }) => success?.({ code, anonymousCode: `anonymous ${code}` }), fail });
  }

  getMenuButtonLayout(): HostRectangle {
    return this.getMenuButtonBoundingClientRect();
  }

  shareVideo({ title, success, fail }: { title: string } & Ends): void {
    this._director.decide('share', title, (end) => this._soon(end === 'sent' ? success : fail, {}));
  }

  getGameRecorderManager(): HostRecorder {
    const stopped: ((film: { videoPath: string }) => void)[] = [];
    return {
      start: () => {},
      stop: () => {
        for (const listener of stopped) listener({ videoPath: 'standin.mp4' });
      },
      onStop: (listener) => stopped.push(listener),
      onError: () => {},
    };
  }
}
