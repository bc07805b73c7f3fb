import type { UiButton } from '../../kit/UiButton';
import type { DlgBase } from '../../ui/DlgBase';

/** A button of the developers' panel. */
export interface PanelAction {
  /** Asked when the panel opens. */
  label: string | (() => string);
  colour?: string;
  run(panel: DlgBase, button: UiButton): void;
  /** What the host allows only while it reports a finished touch. */
  needsTouchEnd?: boolean;
}
