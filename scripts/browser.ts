import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { type Browser, chromium, type Page } from 'playwright-core';
import { refusal } from './refusal';

const usualPlaces = [
  // The browser without its own windows takes a third less of the machine.
  '/usr/bin/chromium-headless-shell',
  '/usr/bin/chromium',
  '/usr/bin/chromium-browser',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

function findChromium(): string | undefined {
  return [process.env.CHROMIUM, ...usualPlaces, chromium.executablePath()].find((path) => path && existsSync(path));
}

/** The Chromium of this machine. On Debian as root it is installed when there is none. */
export function needChromium(): string {
  const found = findChromium();
  if (found) return found;
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    console.log('Installing Chromium…');
    const quiet = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    };
    spawnSync('apt-get', ['update', '-qq'], quiet as object);
    spawnSync(
      'apt-get',
      ['install', '-y', '-qq', '--no-install-recommends', 'chromium-headless-shell'],
      quiet as object,
    );
    const installed = findChromium();
    if (installed) return installed;
  }
  throw refusal('No Chromium found: install Chromium or Chrome, or name its program in CHROMIUM.');
}

/** A browser that draws WebGL without a graphics card and stays silent on the network. */
export function launchBrowser(...more: string[]): Promise<Browser> {
  return chromium.launch({
    executablePath: needChromium(),
    chromiumSandbox: false,
    args: [
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--disable-background-networking',
      '--disable-quic',
      '--no-first-run',
      ...more,
    ],
  });
}

const longestWait = 30_000;

/**
 * Opens an address and prints what goes wrong there. A page that takes its time sets `window.ready` to false at once, and
 * to true when it may be photographed. Without `logs` only warnings and errors are printed.
 */
export async function visit(page: Page, address: string, logs = true): Promise<void> {
  page.on('console', (message) => {
    const [text, type] = [message.text(), message.type()];
    if (!logs && type === 'log') return;
    if (!/^\[vite]|^Failed to load resource/.test(text)) console.log(`${type}: ${text}`);
  });
  page.on('pageerror', (error) => console.log(`uncaught: ${error.stack || error}`));
  page.on('response', (reply) => reply.status() >= 400 && console.log(`${reply.status()}: ${reply.url()}`));
  await page.goto(address, { waitUntil: 'networkidle' });
  await page
    .waitForFunction(() => (window as { ready?: boolean }).ready !== false, null, { timeout: longestWait })
    .catch(() => console.log(`The page was not ready after ${longestWait / 1000} s.`));
}
