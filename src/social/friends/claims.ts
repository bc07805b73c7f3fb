import type { Controller } from '../../kit/Controller';
import type { UiButton } from '../../kit/UiButton';

const titleColours = { waiting: '#DEDEDE', ready: '#FDFFCF' };

/** The button of a reward that can be claimed, or not yet. */
export function showClaimable(button: UiButton, state: Controller, isReached: boolean): void {
  state.page = isReached ? 1 : 0;
  button.enabled = isReached;
  button.titleColour = isReached ? titleColours.ready : titleColours.waiting;
}
