interface Times {
  total: number;
  /** In which a file or a reply was on its way. */
  lines: number;
  /** The same, and while the browser made pictures of files. */
  all: number;
}

/**
 * A player's first start, from the frame on which it begins to the first picture of the game. Each round has a page of its
 * own.
 */
export async function measure(): Promise<Record<string, number>> {
  localStorage.clear();
  const page = await (await fetch('/')).text();
  const frame = document.createElement('iframe');
  Object.assign(frame.style, { position: 'fixed', inset: '0', width: '100%', height: '100%', border: '0' });
  document.body.append(frame);
  const told = new Promise<Times>((done) => {
    addEventListener('message', ({ data }) => done(data), { once: true });
  });
  const watch = '<base href="/"><script type="module" src="/bench/start/watch.ts"></script>';
  frame.contentDocument!.write(page.replace('<head>', `<head>${watch}`));
  frame.contentDocument!.close();
  const { total, lines, all } = await told;
  frame.remove();
  return {
    'ms in which nobody is waited for': total - all,
    'ms without a file or a reply on its way': total - lines,
    'ms in all': total,
  };
}

export const rounds = 7;
