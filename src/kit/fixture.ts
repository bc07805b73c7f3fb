import type { PackageFile, PictureFrame } from '../../world/format/package';
import type { ComponentDef } from '../../world/format/screen';
import type { GComponent } from './GComponent';
import { UIPackage } from './UIPackage';

let count = 0;

/** A package in memory, for tests. Components get a size of 100 x 100 and no children unless they say otherwise. */
export function makePackage(
  components: (Partial<ComponentDef> & { name: string })[],
  more: Partial<PackageFile> = {},
): UIPackage {
  const standard = { width: 100, height: 100, children: [] };
  return UIPackage.addFile({
    name: `Test${++count}`,
    components: components.map((component) => ({ ...standard, ...component })),
    clips: [],
    atlases: [],
    pictures: {},
    ...more,
  });
}

/** A component of its own package. */
export function makeComponent(def: Partial<ComponentDef>): GComponent {
  const pack = makePackage([{ ...def, name: 'it' }]);
  return UIPackage.createObject(pack.name, 'it')!.asCom!;
}

export const frame = (width: number, height: number): PictureFrame => ({
  atlas: 0,
  rect: [0, 0, width, height],
  width,
  height,
  density: 1,
});
