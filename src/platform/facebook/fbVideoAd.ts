import { VideoAd } from '../VideoAd';

/** Facebook's pages get no videos. */
export class fbVideoAd extends VideoAd {
  override play(_id: string): boolean {
    return false;
  }
}
