import { MessageBox } from '../../ui/dialogs/MessageBox';

/** Asks before diamonds are spent. While a question is open there is no second one, so that nobody agrees twice. */
export class SpendQuestion {
  private _isOpen = false;

  /** What has been asked may no longer hold when the player agrees: test it again then. */
  ask(message: string, agreed: () => void): void {
    if (this._isOpen) return;
    MessageBox.popYesNo(message, null, null, null, null, agreed).then((box) => {
      this._isOpen = true;
      box.setCloseDo(() => {
        this._isOpen = false;
      });
    });
  }
}
