import { choiceForm, numberForm, recordForm, wholeForm } from './records/salvage';
import { RewardType } from './rewards';

/** A reward as it is saved. */
export const rewardForm = recordForm({
  id: wholeForm(),
  // A number of coin parts may have a fraction.
  number: numberForm(0),
  type: choiceForm(...Object.values(RewardType)),
});
