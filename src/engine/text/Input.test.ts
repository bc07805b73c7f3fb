/*
 * Checks a text field first without a host editor, then with a fake one that logs when it is
 * opened and closed.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { textEditor } from '../host/textEditor';
import { Event } from '../tree/Event';
import { Sprite } from '../tree/Sprite';
import { stage } from '../tree/Stage';
import { Input } from './Input';

describe('Input', () => {
  afterEach(() => {
    textEditor.current = null;
  });

  it('tells what the player typed, not what code wrote, and lets a listener put the old text back', () => {
    const input = new Input();
    const heard: string[] = [];
    input.on(Input.INPUT, null, () => heard.push(input.text));
    input.text = 'code';
    input.maxLength = 3;
    // The line break goes first, then the text is cut to three code points: the emoji counts once
    // though it takes two UTF-16 units.
    input.type('沃\n恩👾!');
    input.once(Input.INPUT, null, () => Object.assign(input, { text: 'old' }));
    input.type('x');
    expect([heard, input.text]).toEqual([['沃恩👾', 'x'], 'old']);
  });

  it('is typed into from a click until it leaves the stage', () => {
    const log: string[] = [];
    textEditor.current = { open: () => log.push('open'), close: () => log.push('close') };
    const dialog = stage.addChild(new Sprite());
    const input = dialog.addChild(new Input());
    input.event(Event.CLICK);
    // The focus is already set, so the editor is not opened again.
    input.event(Event.CLICK);
    dialog.destroy();
    expect([log, input.focus]).toEqual([['open', 'close'], false]);
  });
});
