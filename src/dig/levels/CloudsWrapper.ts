import type { GObject } from '../../kit/GObject';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** Two banks of clouds that drift past each other without end. Each is two pictures, one screen wide. */
export class CloudsWrapper extends UIWrapperBase {
  override onInit(): void {
    const [far, near] = ['move2', 'move3'].map((bank) => [1, 2].map((n) => this.GetUIChild(`${bank}-${n}`)!));
    this.addFrameTimer(-1, () => {
      for (const cloud of far) drift(cloud, -2);
      for (const cloud of near) drift(cloud, 1);
    });
  }
}

const width = 720;

/** Who has left the screen on one side comes back on the other. */
function drift(cloud: GObject, step: number): void {
  cloud.x += step;
  if (step < 0 && cloud.x <= -width) cloud.x = width;
  if (step > 0 && cloud.x >= width) cloud.x = -width;
}
