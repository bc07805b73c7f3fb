import { TimerService } from './TimerServer';
import { TimeUtil } from './TimeUtil';

/** Timers that follow the game time. It can jump: forwards, what is due fires once; backwards, all wait. */
export class RealTimerServer extends TimerService {
  private static _me: RealTimerServer | null = null;

  static get me(): RealTimerServer {
    RealTimerServer._me ??= new RealTimerServer();
    return RealTimerServer._me;
  }

  protected _now(): number {
    return TimeUtil.seconds * 1000;
  }
}
