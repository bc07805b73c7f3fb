import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { boardComponents, boardStates } from './board';
import { findComponents } from './finds';
import { ledgeComponents, ledgeStates } from './levels';
import { digPopupComponents, digPopupStates } from './popups';

/** The way to a dig, its board with all that lies there, and the dialogs that it opens. */
export const digComponents: ComponentDef[] = [
  ...ledgeComponents,
  ...findComponents,
  ...boardComponents,
  ...digPopupComponents,
];

export const digStates: ScreenStates = { ...ledgeStates, ...boardStates, ...digPopupStates };
