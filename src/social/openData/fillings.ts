/*
 * Hands widget removal on to the open GUI, doing nothing while none exists.
 */
import { Platform } from '../../platform/Platform';
import type { OpenWidgets } from '../../ui/services';

export const openWidgets: OpenWidgets = {
  removeWidget: (widget) => void Platform.inst.open.openGUI?.removeWidget(widget),
};
