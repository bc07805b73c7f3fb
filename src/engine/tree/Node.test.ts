import { describe, expect, it } from 'vitest';
import { Node } from './Node';
import { NodeComponent } from './NodeComponent';
import { Sprite } from './Sprite';
import { Stage } from './Stage';

/** Writes down what happens to it, in one list for all. */
class Diary extends NodeComponent {
  declare label: string;
  declare log: string[];

  protected override _b_onInit(log: string[], label: string): void {
    this.log = log;
    this.label = label;
  }

  protected override onEnabled(): void {
    this.log.push(`${this.label} on`);
  }

  protected override onDisabled(): void {
    this.log.push(`${this.label} off`);
  }

  protected override _b_onDispose(): void {
    this.log.push(`${this.label} disposed`);
  }
}

/** A parent with two children, a diary on each. */
function family(log: string[]) {
  const parent = new Sprite();
  const first = parent.addChild(new Sprite());
  const second = parent.addChild(new Sprite());
  parent.addCom(Diary, log, 'parent');
  first.addCom(Diary, log, 'first');
  second.addCom(Diary, log, 'second');
  return { parent, first, second };
}

describe('Node', () => {
  it('tells tracked nodes of the stage deepest first, components before listeners', () => {
    const log: string[] = [];
    const { parent, first } = family(log);
    first.on('display', null, () => log.push('first shown'));
    first.on('undisplay', null, () => log.push('first gone'));
    const stage = new Stage();
    stage.addChild(parent);
    expect(log.splice(0)).toEqual(['first on', 'first shown', 'second on', 'parent on']);
    parent.removeSelf();
    expect(log).toEqual(['first off', 'first gone', 'second off', 'parent off']);
  });

  it('enables a component at once on a shown node and keeps its own switch', () => {
    const log: string[] = [];
    const node = new Stage().addChild(new Sprite());
    const com = node.addCom(Diary, log, 'it');
    com.enabled = false;
    node.removeSelf();
    com.enabled = true;
    expect(log).toEqual(['it on', 'it off']);
  });

  it('destroys in the fixed order', () => {
    const log: string[] = [];
    const { parent, first, second } = family(log);
    parent.addCom(Diary, log, 'parent2');
    new Stage().addChild(parent);
    parent.on('removed', null, () => log.push('removed'));
    log.length = 0;
    parent.destroy();
    expect(log).toEqual([
      'removed',
      'first off',
      'second off',
      'parent off',
      'parent2 off',
      'parent disposed',
      'parent2 disposed',
      'second disposed',
      'first disposed',
    ]);
    expect([parent.destroyed, first.destroyed, second.destroyed, parent.numChildren]).toEqual([true, true, true, 0]);
  });

  it('only detaches the children when told so, and is harmless afterwards', () => {
    const parent = new Sprite();
    const child = parent.addChild(new Sprite());
    parent.destroy(false);
    parent.destroy();
    parent.x = 5;
    parent.addChild(child);
    parent.removeSelf();
    expect([child.destroyed, child.parent, parent.x]).toEqual([false, null, 5]);
  });

  it('follows listeners that move nodes while the stage is announced', () => {
    const log: string[] = [];
    const { parent, first } = family(log);
    first.on('display', null, () => parent.removeSelf());
    new Stage().addChild(parent);
    expect(log).toEqual(['first on', 'first off']);
    expect(parent.displayedInStage).toBe(false);
  });

  it('refuses to hang a node below itself', () => {
    const parent = new Node();
    const child = parent.addChild(new Node());
    child.addChild(parent);
    expect([parent.parent, child.parent]).toEqual([null, parent]);
  });

  it('keeps drawings below the children, in the order of the tree', () => {
    const parent = new Sprite();
    const drawing = parent.view.addChild(new Sprite().view);
    const [a, b, c] = [new Sprite(), new Sprite(), new Sprite()];
    parent.addChild(a);
    parent.addChild(c);
    parent.addChildAt(b, 1);
    const order = () => parent.view.children.map((view) => [drawing, a.view, b.view, c.view].indexOf(view));
    expect(order()).toEqual([0, 1, 2, 3]);
    parent.setChildIndex(a, 1);
    expect([parent.children, order()]).toEqual([
      [b, a, c],
      [0, 2, 1, 3],
    ]);
    parent.addChild(b);
    expect([parent.children, order()]).toEqual([
      [a, c, b],
      [0, 1, 3, 2],
    ]);
    parent.setChildIndex(b, 0);
    expect([parent.children, order()]).toEqual([
      [b, a, c],
      [0, 2, 1, 3],
    ]);
  });

  describe('components', () => {
    it('are found by base class, removed one by one, and only from their own node', () => {
      const log: string[] = [];
      const node = new Node();
      expect([node.getCom(Diary), node.removeCom(Diary), node.traverseAllComs(() => false)]).toEqual([
        null,
        false,
        undefined,
      ]);
      const first = node.addCom(Diary, log, '1');
      const second = node.addComCustom(Diary, (com: Diary) => com, new Diary(), log, '2');
      expect(node.getCom(NodeComponent)).toBe(first);
      expect([new Node().removeThisCom(first), node.removeCom(NodeComponent), node.getCom(Diary)]).toEqual([
        false,
        true,
        second,
      ]);
      expect(log).toEqual(['1 disposed']);
    });

    it('are walked down the tree until a visitor answers false, also when they are removed meanwhile', () => {
      const { parent, first } = family([]);
      first.addCom(Diary, [], 'first2');
      const seen: string[] = [];
      const stopped = parent.traverseComs(
        Diary,
        (com) => {
          seen.push(com.label);
          com.dispose();
          return com.label !== 'first2';
        },
        null,
        true,
      );
      expect([stopped, seen]).toEqual([false, ['parent', 'first', 'first2']]);
    });
  });
});
