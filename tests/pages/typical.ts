/*
 * Puts a described state into a component tree, so that a screen can be shown without the game's
 * logic behind it. Each entry's path leads to a controller or a child, and the type of its value
 * decides what is set there; list cells go through the same function again, and rig descriptions
 * become playing figures.
 */
import type { GComponent } from '../../src/kit/GComponent';
import { BonesAnim } from '../../src/ui/widgets/BonesAnim';
import type { FigureState, ScreenState } from '../../world/screens/states';

/** Sets what the game's code would set, and tells of each path that leads nowhere. */
export function fill(root: GComponent, state: ScreenState): void {
  for (const [path, value] of Object.entries(state)) {
    const names = path.split('/');
    const name = names.pop()!;
    // For "a/b/c" this goes from the root through a to b, and c is looked up there. A path without
    // a slash stays at the root.
    const owner = names.reduce<GComponent | null>((at, one) => at?.getChild(one)?.asCom ?? null, root);
    const controller = owner?.findController(name);
    const child = owner?.findChild(name);
    // A controller wins over a child of the same name. For a progress bar, [3, 10] is reversed, so
    // that max becomes 10 before value becomes 3.
    if (controller && typeof value === 'string') controller.pageName = value;
    else if (controller) controller.page = value as number;
    else if (!child) console.warn(`There is no "${path}".`);
    else if (typeof value === 'boolean') child.visible = value;
    else if (typeof value === 'string' && child.asLoader) child.asLoader.url = value;
    else if (typeof value === 'string') child.text = value;
    else if (child.asProgress) [child.asProgress.max, child.asProgress.value] = [...(value as number[])].reverse();
    else if (child.asList) {
      const cells = value as ScreenState[];
      // The count comes first, since the loop needs a child at each index. Paths within a cell
      // start at that cell.
      child.asList.count = cells.length;
      cells.forEach((cell, i) => void fill(child.asList!.getChildAt(i)!.asCom!, cell));
    } else child.asCom!.container.addChild(figure(value as FigureState));
  }
}

export function figure({ rig, action = 'idle', scale = 1, at = [0, 0] }: FigureState): BonesAnim {
  const anim = new BonesAnim();
  anim.load(rig);
  anim.playByName(action, true);
  const [x, y] = typeof scale === 'number' ? [scale, scale] : scale;
  anim.scale(x, y).pos(...at);
  return anim;
}
