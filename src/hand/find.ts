import type { DlgBase } from '../ui/DlgBase';
import { DlgMgr } from '../ui/DlgMgr';
import { findInPark } from './park';
import { descend, type Place, placeOf } from './place';

/** Names of the open dialogs, the lowest first. */
export function open(): string[] {
  return dialogs().map(({ dlgName }) => dlgName);
}

/**
 * "MainDlg/digBtn": the child of an open dialog by its path, a list's cells by their index. "park/store/0": a building of the
 * park. Null when it isn't there.
 */
export function find(path: string): Place | null {
  const [first, ...rest] = path.split('/');
  if (first === 'park') return findInPark(rest);
  const dialog = dialogs().findLast(({ dlgName }) => dlgName === first);
  const object = dialog && descend(dialog.window, rest);
  return object ? placeOf(object) : null;
}

function dialogs(): DlgBase[] {
  const found: DlgBase[] = [];
  DlgMgr.traverse((dialog) => {
    if (dialog.visible) found.push(dialog);
  });
  const order = ({ layer, window }: DlgBase) => [layer, DlgMgr.getLayerRoot(layer).getChildIndex(window)];
  return found.sort((one, other) => {
    const [[layer, index], [otherLayer, otherIndex]] = [order(one), order(other)];
    return layer - otherLayer || index - otherIndex;
  });
}
