import { type HttpEnd, network } from '../../engine/host/network';
import { WebReqItem } from '../WebReqItem';
import { requestHeaders, WebRequester } from '../WebRequester';

const replyKinds = { [WebReqItem.RawType.Text]: 'text', [WebReqItem.RawType.Binary]: 'bytes' } as const;

/** Sends through the engine's HTTP client: in the browser and in the native shell. */
export class LayaWebRequester extends WebRequester {
  protected _DoReq(item: WebReqItem): void {
    const request = {
      url: item.url,
      method: item.post ? ('POST' as const) : ('GET' as const),
      headers: requestHeaders,
      body: item.post ? this._bodyOf(item.param) : undefined,
      reply: replyKinds[item.rawType as keyof typeof replyKinds] ?? ('json' as const),
    };
    network.send(request, (end) => {
      // Not the reply itself: it may hold the player's key.
      console.log(item.url.split('?')[0], end.status);
      this.Done(end.status === 200 ? end.data : null, end.status, errorOf(end));
    });
  }
}

function errorOf({ how, status, statusText, data }: HttpEnd): string | null {
  if (how === 'load') {
    if (status !== 200) return statusText;
    return data === undefined ? `parse failed\n${statusText}` : null;
  }
  return `${how}: ${statusText}`;
}
