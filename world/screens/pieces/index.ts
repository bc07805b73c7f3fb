import type { ComponentDef } from '../../format/screen';
import { buttonComponents, costComponents } from './buttons';
import { companyComponents } from './company';
import { controlComponents } from './controls';
import { frameComponents } from './frames';
import { signComponents } from './signs';
import { widgetComponents } from './widgets';

export * from './buttons';
export * from './cells';
export { company } from './company';
export * from './component';
export * from './controls';
export * from './frames';
export * from './looks';
export * from './motion';
export { bubble, speech } from './signs';
export * from './texts';
export { anchor, emptied, incomeBar, lifeBar } from './widgets';

/** What the pieces are made of. They lie in the main package; screens of other packages reach them by address. */
export const pieceComponents: ComponentDef[] = [
  ...frameComponents,
  ...companyComponents,
  ...buttonComponents,
  ...costComponents,
  ...controlComponents,
  ...signComponents,
  ...widgetComponents,
];
