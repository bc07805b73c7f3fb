import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';

function cancel(event: Event): void {
  stage.off(Event.ANY_PRESS, stage, forget);
  event.stopSequencePropagation();
}

function forget(): void {
  stage.off(Event.MOUSE_UP, stage, cancel);
}

/** What the kit's objects tell each other about the press under way. */
export const press = {
  /** Takes the pressed look off the button below the thumb; set while there is one. */
  letGo: null as (() => void) | null,

  /** The release that has just begun makes no click: it ended a drag. */
  cancelClick(): void {
    stage.once(Event.MOUSE_UP, stage, cancel);
    // A release that never reaches the stage must not cost the next click.
    stage.once(Event.ANY_PRESS, stage, forget);
  },
};
