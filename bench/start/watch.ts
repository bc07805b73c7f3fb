// Runs in the game's page before the game itself, and notes when the start waits for somebody else.
import { laya_entry } from '../../src/boot/laya_entry';
import { fontFiles } from '../../src/engine/host/fontFiles';
import { network } from '../../src/engine/host/network';
import { pictures } from '../../src/engine/host/pictures';
import { frameClock } from '../../src/foundation/FrameClock';

/** The frame on which the start begins in a browser. */
const firstFrame = 10;

/** Adds up the time in which at least one of its waits is under way. */
class Waits {
  total = 0;
  private _running = 0;
  private _since = 0;

  /** Answers the function that ends the wait; only its first call counts. */
  begin(): () => void {
    if (this._running === 0) this._since = performance.now();
    this._running += 1;
    let isOver = false;
    return () => {
      if (isOver) return;
      isOver = true;
      this._running -= 1;
      if (this._running === 0) this.total += performance.now() - this._since;
    };
  }

  /** Forgets what was before. */
  reset(): void {
    this.total = 0;
    this._since = performance.now();
  }
}

/** For files and replies; and for these or for the browser, which makes pictures of files. */
const lines = new Waits();
const all = new Waits();

function wait(): () => void {
  const ends = [lines.begin(), all.begin()];
  return () => {
    for (const end of ends) end();
  };
}

const { send, openSocket } = network;
network.send = (request, done) => {
  // Nobody waits for the reply to a report.
  const end = request.url.endsWith('wx/startup') ? () => {} : wait();
  return send(request, (reply) => {
    end();
    done(reply);
  });
};

/** Through the socket, one request goes out at a time. */
network.openSocket = (url) => {
  const socket = openSocket(url) as unknown as WebSocket;
  let end = wait();
  for (const type of ['open', 'message', 'close']) socket.addEventListener(type, () => end());
  const sendFrame = socket.send.bind(socket);
  socket.send = (frame) => {
    end = wait();
    sendFrame(frame);
  };
  return socket as never;
};

const { add } = fontFiles;
fontFiles.add = (files, arrived, done) => {
  const end = wait();
  add(files, arrived, () => {
    end();
    done();
  });
};

const { decode } = pictures;
pictures.decode = (file, done) => {
  const end = all.begin();
  decode(file, (source) => {
    end();
    done(source);
  });
};

let began = 0;
let framesOfGame = 0;
const look = () => {
  if (frameClock.frame === firstFrame) {
    began = performance.now();
    lines.reset();
    all.reset();
  }
  if (laya_entry.me?.inited) framesOfGame += 1;
  // The first one shows the game to the player.
  if (framesOfGame !== 2) return;
  frameClock.clear(null, look);
  parent.postMessage({ total: performance.now() - began, lines: lines.total, all: all.total }, '*');
};
frameClock.loop(null, look);
