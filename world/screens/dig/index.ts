import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { boardComponents, boardStates } from './board';
import { findComponents } from './finds';
import { digPopupComponents, digPopupStates } from './popups';

/** The dig: its board with all that lies there, and the dialogs that it opens. */
export const digComponents: ComponentDef[] = [...findComponents, ...boardComponents, ...digPopupComponents];

export const digStates: ScreenStates = { ...boardStates, ...digPopupStates };
