import { WebRequester } from '../WebRequester';

/** Facebook has no way of its own for requests; its pages use the browser's. */
export class FBWebRequester extends WebRequester {
  protected _DoReq(): void {
    this.Done(null, 0, 'not supported');
  }
}
