/*
 * Queues newly opened functions in one popup and reports each to its caller once the player is
 * done with it. `popup` fetches the dialog and appends to the queue, whose head is the entry on
 * screen. Confirming moves on to the next entry, while closing reports all that are left.
 */
import type { FunctionEntry } from '../../../world/tables/types';
import { smartCall } from '../../foundation/values';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';

interface Opened {
  entry: FunctionEntry;
  callback: (entry: FunctionEntry) => void;
  thisObj: unknown;
}

/** Tells of functions that have opened, one after the other. */
export class FuncOpenDlg extends DlgBase {
  /** The first one is shown. */
  private _queue: Opened[] = [];

  constructor() {
    super('FuncOpenDlg', DlgLayer.Upper);
  }

  /** `callback` runs when the player has seen it, or has closed the popup before its turn came. */
  static popup(entry: FunctionEntry, callback: (entry: FunctionEntry) => void, thisObj?: unknown): void {
    DlgMgr.fetchDlg(FuncOpenDlg, (dlg) => dlg._enqueue({ entry, callback, thisObj }));
  }

  override OnInit(): void {
    this.GetUIChild('ok')!.onClick(this, this._confirm);
  }

  override OnClose(): void {
    const queue = this._queue;
    // The queue is emptied before the callbacks run, so one that closes or refills the popup can't
    // have an entry told twice.
    this._queue = [];
    for (const opened of queue) tell(opened);
  }

  private _enqueue(opened: Opened): void {
    // A function already waiting is dropped together with its new callback, which then never runs.
    if (this._queue.some(({ entry }) => entry.name === opened.entry.name)) return;
    this._queue.push(opened);
    if (this._queue.length === 1) this._show(opened);
  }

  private _show({ entry }: Opened): void {
    this.SetIcon('icon', entry.icon ?? '');
    this.SetText('desc', entry.desc ?? '');
    this.SetText('name', entry.title ?? '');
  }

  private _confirm(): void {
    const seen = this._queue.shift();
    const [next] = this._queue;
    if (next) this._show(next);
    else this.Close();
    // Told last, when the popup already shows the next entry or is closed: the callback may start
    // a guide and close the screens. The entry has left the queue by then, so `OnClose` doesn't
    // tell it again.
    if (seen) tell(seen);
  }
}

const tell = ({ entry, callback, thisObj }: Opened) => smartCall(callback, thisObj, entry);
