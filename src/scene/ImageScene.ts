import { UiLoader } from '../kit/UiLoader';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Shows a picture on its node. */
export class ImageScene extends SceneNodeComponent {
  private readonly _image = new UiLoader();

  override onInit(url?: string | null): void {
    this.node.container?.addChild(this._image);
    if (url) this.url = url;
  }

  protected override onDispose(): void {
    this._image.dispose();
  }

  get native(): UiLoader {
    return this._image;
  }

  get url(): string {
    return this._image.url;
  }

  set url(url: string) {
    this._image.url = url;
  }
}
