import { OneFactor, ReverseSubtractEquation, Vector3, Vector4 } from 'three';
import { loader } from '../../src/engine/load/Loader';
import { Graphics } from '../../src/engine/pixi';
import { parseColour } from '../../src/engine/three/colours';
import { Mesh3D } from '../../src/engine/three/Mesh3D';
import { type ModelFile, makeModel } from '../../src/engine/three/model';
import { Node3D } from '../../src/engine/three/Node3D';
import { Sprite } from '../../src/engine/tree/Sprite';
import { stage } from '../../src/engine/tree/Stage';
import { replaceCfg } from '../../src/foundation/Cfg';
import { frameClock } from '../../src/foundation/FrameClock';
import { GComponent } from '../../src/kit/GComponent';
import { EffectResourceMgr } from '../../src/scene/three/EffectResourceMgr';
import { Image3D } from '../../src/scene/three/Image3D';
import { layer3D } from '../../src/scene/three/layer3D';
import { MultiUVMaterial } from '../../src/scene/three/MultiUVMaterial';
import { Res3DUtil } from '../../src/scene/three/Res3DUtil';
import { SceneRenderer } from '../../src/scene/three/SceneRenderer';
import { TextureMgr } from '../../src/scene/three/TextureMgr';
import { UIRtt } from '../../src/scene/three/UIRtt';
import { _UIBase } from '../../src/ui/_UIBase';
import { layer3DSlot } from '../../src/ui/services';

/** The row of these pictures, and their size. */
const [top, size] = [1010, 100];

/** The address of a picture that is drawn here. */
function draw(colour: string, letter: string): string {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 64;
  const context = canvas.getContext('2d')!;
  context.fillStyle = colour;
  context.fillRect(0, 0, 64, 64);
  context.fillStyle = 'white';
  context.font = 'bold 60px sans-serif';
  context.fillText(letter, 12, 54);
  return `${canvas.toDataURL()}#picture.png`;
}

const ready = (image: Image3D) => new Promise((come) => image.onImageReady(come));

async function showImage(url: string, x: number): Promise<Image3D> {
  const image = Image3D.create(url);
  image.putInScene(SceneRenderer.create(stage));
  image.setRectAsUI(x, top, size, size);
  await ready(image);
  return image;
}

/** One picture plain, and one of which the lower half has a tint of its own, both half lit. */
async function showMaterials(): Promise<void> {
  const url = draw('#2060c0', 'F');
  const plain = await showImage(url, 20);
  plain.material.alpha = 0.5;
  const { material } = await showImage(url, 140);
  material.base_color = parseColour('#ff8080');
  material.set_color_split(parseColour('#80ff80'), 0.5);
  material.exposure = new Vector4(0.2, 0, 0, 0);

  MultiUVMaterial.load_shader();
  const both = new MultiUVMaterial();
  const [below, above] = [draw('#c08020', ' '), draw('rgba(0, 0, 0, 0)', 'F')];
  const images = [Image3D.create(below), Image3D.create(above)];
  await Promise.all(images.map(ready));
  both.diffuse_texture_0 = images[0].material.diffuse_texture;
  both.diffuse_texture_1 = images[1].material.diffuse_texture;
  both.tiling_offset_1 = new Vector4(2, 2, 0, 0);
  const node = new Node3D();
  node.addPart(new Mesh3D(Res3DUtil.identityQuadMesh, both));
  const scene = SceneRenderer.create(stage);
  scene.root.addChild(node);
  node.transform.localPosition = new Vector3(scene.x_stage_to_scene(310), scene.y_stage_to_scene(top + size / 2), 0);
  node.transform.localScale = new Vector3(size, size, 1);
}

/** Earth in a texture that is never cleared, from which a stamp wipes its own shape away. */
async function showMask(step: () => void): Promise<void> {
  const mask = new UIRtt(stage, size, size);
  const earth = Image3D.create(draw('#805030', 'F'));
  earth.putInScene(mask.scene);
  earth.setRect(mask.x_UI2Scene(0), mask.y_UI2Scene(0), size, size);
  await ready(earth);
  step();
  earth.destroy();
  const stamp = Image3D.create(draw('white', ' '));
  const { material } = stamp;
  material.blendDst = material.blendSrcAlpha = material.blendDstAlpha = OneFactor;
  material.blendEquationAlpha = ReverseSubtractEquation;
  stamp.putInScene(mask.scene);
  stamp.setRect(mask.x_UI2Scene(60), mask.y_UI2Scene(60), 40, 40);
  await ready(stamp);
  step();
  stamp.destroy();
  await showImage(mask.name, 380);
}

/** A picture that others have pushed out of the memory comes again. */
async function showAgain(): Promise<void> {
  const url = draw('#208040', 'F');
  Image3D.destroy(await showImage(url, 500));
  for (const letter of 'ABCD') {
    const other = Image3D.create(draw('black', letter));
    await ready(other);
    other.destroy();
  }
  if (TextureMgr.me.exist(url)) throw new Error('The picture is still there.');
  await showImage(url, 500);
}

/** An effect that follows a button on its way. */
async function showFollower(effect: string): Promise<void> {
  await new Promise((come) => EffectResourceMgr.me.fetch(effect, come));
  const owner = new _UIBase();
  const root = new GComponent();
  stage.addChild(root.displayObject);
  owner._b_init(root);
  const button = root.addChild(new GComponent());
  button.displayObject.view.addChild(new Graphics().rect(-20, -20, 40, 40).fill('#23406e'));
  button.setXY(100, top + 50);
  owner.playParticle(effect, button, null, undefined, null, 'track');
  frameClock.loop(null, () => {
    button.x = Math.min(button.x + 20, 660);
  });
}

/** A lamp that goes on and off with every frame. Beside it stands what a scene shows that is drawn before the lamp's own. */
async function showFilm(): Promise<void> {
  const behind = stage.addChild(new Sprite());
  const film = new UIRtt(stage, 40, 40, [0, 0, 0, 1]);
  const light = Image3D.create(draw('white', ' '));
  light.putInScene(film.scene);
  light.setRect(film.x_UI2Scene(0), film.y_UI2Scene(0), 40, 40);
  const picture = Image3D.create(film.name);
  picture.putInScene(SceneRenderer.create(behind));
  picture.setRectAsUI(560, 1200, 40, 40);
  const lamp = stage.addChild(new Sprite()).pos(620, 1200);
  lamp.view.addChild(new Graphics().rect(0, 0, 40, 40).fill('white'));
  await Promise.all([light, picture].map(ready));
  frameClock.loop(null, () => {
    const isOn = frameClock.frame % 2 === 0;
    light.visible = isOn;
    lamp.view.tint = isOn ? 'white' : 'black';
  });
}

/** A post whose upper half has learned to bow. */
function showModel(): void {
  const bow = [0, 0, -Math.SQRT1_2, Math.SQRT1_2];
  const post = makeModel({
    texture: null,
    file: {
      positions: [0, 50, 100].flatMap((y) => [-20, y, 0, 20, y, 0]),
      uvs: [0, 1, 1, 1, 0, 0.5, 1, 0.5, 0, 0, 1, 0],
      triangles: [0, 1, 2, 1, 3, 2, 2, 3, 4, 3, 5, 4],
      skin: {
        joints: ['foot', 'head'],
        indices: Array(6).fill([0, 1, 0, 0]).flat(),
        // The corners at half the height follow both.
        weights: [1, 1, 0.5, 0.5, 0, 0].flatMap((foot) => [foot, 1 - foot, 0, 0]),
      },
      children: [{ name: 'foot', children: [{ name: 'head', position: [0, 50, 0] }] }],
      clips: [
        {
          name: 'bow',
          duration: 1,
          tracks: [{ name: 'head.quaternion', type: 'quaternion', times: [0, 1], values: [...bow, ...bow] }],
        },
      ] as unknown as ModelFile['clips'],
    },
  });
  const scene = SceneRenderer.create(stage);
  const model = scene.root.addChild(Res3DUtil.spawnModel(post));
  model.transform.localPosition = new Vector3(scene.x_stage_to_scene(400), scene.y_stage_to_scene(1260), 0);
  Res3DUtil.findAnimator(model)!.play('bow');
}

/** What screens put into 3D scenes; `step` draws a frame. */
export async function showLayer(step: () => void): Promise<void> {
  const camera = { size: 1280, pos: { x: 0, y: 0, z: 100 }, color: '#000000' };
  replaceCfg({ ParticleCfg: { Camera: { default: camera }, particles: [] } });
  layer3DSlot.fill(layer3D);
  loader.basePath = new URL('/', location.href).href;
  await showMaterials();
  await showMask(step);
  await showAgain();
  await showFilm();
  showModel();
  await showFollower('effect/30.json');
}
