import { afterAll, beforeAll, describe, inject, it } from 'vitest';
import { openPublished } from '../../server/published';
import { Trial } from '../../server/Trial';
import { WebKit } from './WebKit';

describe.skipIf(!WebKit.isHere)('where iPhones play', () => {
  let server: Trial;
  let browser: WebKit;

  beforeAll(async () => {
    server = await Trial.open({}, openPublished(inject('builtPages')));
    browser = await WebKit.launch();
  });

  afterAll(async () => {
    await browser?.close();
    await server?.close();
  });

  it('starts and digs', async () => {
    await browser.open(server.address);
    await browser.press('MainDlg/bottomPanel/digBtn', "hand.open().includes('LedgeChooseDlg')");
    await browser.press('LedgeChooseDlg/area/Ledge1/digBtn', "hand.open().includes('DigFragmentDlg')");
    // The stone in the second cell of the second row takes a chisel.
    await browser.press('DigFragmentDlg/digArea', "hand.find('DigFragmentDlg/chisel2')?.visible === false", 0.3, 0.3);
  });
});
