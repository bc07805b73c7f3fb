/*
 * Makes texts and input fields from their definitions. Both pass through `style` before they get a
 * size and content. Only a text then measures itself, for whatever its definition leaves open.
 */
import type { InputChild, TextChild, TextStyle } from '../../world/format/screen';
import type { Text } from '../engine/text/Text';
import type { UIPackage } from './UIPackage';
import { UiInput } from './UiInput';
import { UiGlyphText, UiRichText } from './UiRichText';
import { UiText } from './UiText';

/** Font families by what a text is for. */
const faces = { title: 'ZCOOL KuaiLe', number: 'Baloo 2', body: 'Noto Sans SC' };

/** A text as its package describes it. Without a size of its own it takes the room that it needs. */
export function makeText(def: TextChild, home: UIPackage): UiText {
  let text: UiText;
  // Glyphs win over the type, even for a rich text.
  if (def.glyphs) text = new UiGlyphText(`ui://${home.name}/${def.glyphs}_`);
  else text = def.type === 'richtext' ? new UiRichText() : new UiText();
  style(text, def);
  text.field.wordWrap = def.wrap ?? false;
  text.setSize(def.width ?? 0, def.height ?? 0);
  text.text = def.text ?? '';
  if (def.template) text.flushVars();
  text.fit = def.fit ?? (def.width === undefined ? 'both' : 'none');
  // Measured last, when style, width and text stand. A text 200 wide without a height starts at 0
  // and ends as high as its content.
  if (def.height === undefined) text.height = text.textHeight;
  return text;
}

export function makeInput(def: InputChild): UiInput {
  const input = new UiInput();
  style(input, def);
  // An input takes its height from the font size, not from its content: size 20 gives 30.
  input.setSize(def.width ?? 0, def.height ?? def.size * 1.5);
  input.input.multiline = def.multiline ?? false;
  if (def.prompt) input.prompt = def.prompt;
  if (def.password) input.password = true;
  if (def.maxLength) input.maxLength = def.maxLength;
  input.text = def.text ?? '';
  return input;
}

function style(text: UiText, def: TextStyle): void {
  const field: Text = text.field;
  field.font = faces[def.face ?? 'body'];
  // Without a width the field keeps its own, while leading and letter spacing go back to 0.
  field.outlineWidth = def.outlineWidth ?? field.outlineWidth;
  field.leading = def.leading ?? 0;
  field.letterSpacing = def.letterSpacing ?? 0;
  text.fontSize = def.size;
  text.colour = def.colour;
  text.bold = def.bold ?? false;
  text.outline = def.outline ?? '';
  text.align = def.align ?? 'left';
  text.valign = def.valign ?? 'top';
}
