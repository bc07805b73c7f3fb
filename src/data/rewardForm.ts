import { choiceForm, numberForm, recordForm, wholeForm } from './records/salvage';
import { RewardType } from './rewards';

/** A reward as it is saved. */
export const rewardForm = recordForm({
  id: wholeForm(),
  number: numberForm(0),
  type: choiceForm(...Object.values(RewardType)),
});
