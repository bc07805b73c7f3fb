/*
 * Puts the engine's texts, sprites, dragging and text input on one page, to be looked at and
 * played with by a test. The engine must have started before the four `show` functions run, as
 * they hang their pieces on the stage. The last two return the objects whose state `page.see`
 * reads afresh at each call. `ready` turns true after the fonts have loaded and a short wait has
 * passed.
 */
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { Graphics } from '../../src/engine/pixi';
import { Input } from '../../src/engine/text/Input';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { Text } from '../../src/engine/text/Text';
import { ease } from '../../src/engine/time/ease';
import { Tween } from '../../src/engine/time/Tween';
import { Event } from '../../src/engine/tree/Event';
import { Sprite } from '../../src/engine/tree/Sprite';
import { stage } from '../../src/engine/tree/Stage';
import { Rectangle } from '../../src/foundation/geometry';
import { Handler } from '../../src/foundation/Handler';

const ink = '#4A2A38';
const page = window as { ready?: boolean; see?: () => { told: string; thing: number[] } };
page.ready = false;

/**
 * Coordinates are relative to the parent, so boxes can be nested. The returned sprite takes
 * further children, which lie above the fill.
 */
function box(parent: Sprite, x: number, y: number, width: number, height: number, colour: string): Sprite {
  const sprite = parent.addChild(new Sprite().pos(x, y).size(width, height));
  sprite.opaque = true;
  sprite.view.addChild(new Graphics().roundRect(0, 0, width, height, 20).fill(colour));
  return sprite;
}

function write(parent: Sprite, x: number, y: number, text: string, style: Partial<Text>): Text {
  // `style` comes last and so wins over the usual font and colour.
  return parent.addChild(Object.assign(new Text(), { x, y, text, font: 'Noto Sans SC', colour: ink, ...style }));
}

const title: Partial<Text> = { font: 'ZCOOL KuaiLe', fontSize: 44, colour: '#FFFFFF', outline: ink };
const number: Partial<Text> = { font: 'Baloo 2', fontSize: 27, colour: '#FFFFFF', outline: ink };

/** Every kind of text on a panel that shows where lines begin and end. */
function showTexts(): void {
  const panel = box(stage, 24, 24, 672, 560, '#FFF4DC');
  write(panel, 26, 20, '恐龙乐园 Park', title);
  write(panel, 26, 90, '123,456.7万  +89%', number);
  write(panel, 330, 90, '确定', { ...title, fontSize: 34, outline: '#B64400' });
  const sentence = '远古的沃恩们在泥土里睡了很久，现在它们醒了。（Take good care of them，好吗？）请照顾好它们！';
  // Frames 200 wide at steps of 210 start at 26, 236 and 446 and end at 646, inside the panel's
  // 672. The middle one is also bold.
  (['left', 'center', 'right'] as const).forEach((align, i) => {
    const frame = box(panel, 26 + i * 210, 150, 200, 250, '#FBE3B8');
    write(frame, 0, 0, sentence, {
      fontSize: 22,
      bold: i === 1,
      align,
      valign: 'middle',
      wordWrap: true,
      width: 200,
      height: 250,
    });
  });
  (['top', 'middle', 'bottom'] as const).forEach((valign, i) => {
    const frame = box(panel, 26 + i * 210, 420, 200, 100, '#FFB52E');
    write(frame, 0, 0, `${valign} 挖掘`, { ...title, fontSize: 34, align: 'center', valign, width: 200, height: 100 });
  });
}

/** The same flag nested, mirrored, clipped and filtered. */
function showSprites(): void {
  // The small box at the right and the letter R make the flag lopsided, so that a mirrored or
  // turned copy can be told from a plain one.
  const flag = (parent: Sprite, x: number, y: number) => {
    const node = box(parent, x, y, 120, 80, '#2FAFA5');
    write(box(node, 70, 10, 40, 60, '#F0664F'), 8, 10, 'R', { ...title, fontSize: 28 });
    return node;
  };
  flag(stage, 30, 620);
  // Mirrored about its own left edge, it reaches from 330 back to 210 and stays clear of its
  // neighbours.
  flag(stage, 330, 620).scaleX = -1;
  flag(stage, 350, 620).clip = new Rectangle(20, 10, 70, 50);
  // Four rows of five, one row per channel: red stays and gains 90, green and blue shrink to 0.4,
  // alpha is unchanged.
  flag(stage, 500, 620).colourFilters = [[1, 0, 0, 0, 90, 0, 0.4, 0, 0, 0, 0, 0, 0.4, 0, 0, 0, 0, 0, 1, 0]];
  // The pivot is the middle of 120 by 80, so the sprite turns about its centre, which lies at
  // (170, 820).
  const turned = stage.addChild(new Sprite().pos(170, 820).size(120, 80).pivot(60, 40));
  turned.rotation = 30;
  flag(turned, 0, 0);
  const nested = flag(turned, 130, 0);
  // Half the size and upside down, on top of the 30 degrees it takes from its parent.
  nested.scale(0.5, -0.5);
  nested.alpha = 0.6;
}

/** Follows the finger from its press to its release, and swings back. */
function showDraggable(): Sprite {
  const thing = box(stage, 460, 780, 200, 100, '#57B9E2');
  write(thing, 0, 0, '拖我', { ...title, width: 200, height: 100, align: 'center', valign: 'middle' });
  let held = false;
  thing.on(Event.MOUSE_DOWN, null, () => {
    held = true;
    // Stops a swing back that is still running, which would otherwise pull against the finger.
    Tween.clearAll(thing);
  });
  // Heard on the stage, so the thing keeps following when a quick finger leaves it. Subtracting
  // 100 and 50, half its size, puts its middle under the finger.
  stage.on(Event.MOUSE_MOVE, null, () => held && thing.pos(stage.mouse.x - 100, stage.mouse.y - 50));
  stage.on(Event.MOUSE_UP, null, () => {
    // A release without a press on the thing moves nothing. The target is the place where it was
    // made, reached in 500 milliseconds.
    if (held) Tween.to(thing, { x: 460, y: 780 }, 500, { ease: ease.elasticOut });
    held = false;
  });
  return thing;
}

/** A field to type into, and what it last told. */
function showInput(): Text {
  const frame = box(stage, 24, 960, 400, 60, '#FFF4DC');
  const told = write(stage, 450, 970, '', { fontSize: 24, colour: '#FFFFFF' });
  const style: Partial<Input> = { x: 20, y: 0, font: 'Noto Sans SC', fontSize: 28, colour: ink, valign: 'middle' };
  // 360 wide at x 20 leaves 20 free on both sides of the 400 wide frame.
  const input = frame.addChild(Object.assign(new Input(), style).size(360, 60));
  input.prompt = '请输入名字';
  // Runs on input events, so the text stays empty until somebody types.
  input.on(Input.INPUT, null, () => (told.text = input.text));
  return told;
}

// The root of the site and not the folder of this page; set before the fonts are loaded.
loader.basePath = new URL('/', location.href).href;
await engine.start({ canvas: document.querySelector('canvas'), background: '#6DB063' });
showTexts();
showSprites();
const thing = showDraggable();
const told = showInput();
/** For the test that plays with this page. */
page.see = () => ({ told: told.text, thing: [thing.x, thing.y] });
// The texts were made before their fonts arrived; the 200 milliseconds leave time for frames to
// pass before a test looks.
loadFonts(Handler.create(null, () => setTimeout(() => (page.ready = true), 200)));
