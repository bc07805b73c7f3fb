import { describe, expect, it } from 'vitest';
import type { ChildDef, ComponentDef, PackageDef } from '../format/screen';
import { faultsOfPackages } from './check';
import { packages, samples } from './index';

it('every screen of the game keeps the rules', () => {
  expect(faultsOfPackages([...packages, ...samples])).toEqual([]);
});

const button: ComponentDef = { name: 'Button', kind: 'button', width: 200, height: 90, children: [] };

function faults(child: ChildDef, more: Partial<ComponentDef> = {}): string[] {
  const controllers = [{ name: 'tab', pages: ['left', 'right'] }];
  const screen: ComponentDef = { name: 'Screen', width: 720, height: 1280, controllers, children: [child], ...more };
  const home: PackageDef = { name: 'Home', path: 'Home', components: [button, screen] };
  return faultsOfPackages([home]);
}

describe('a fault is told with its place', () => {
  const press = { type: 'component', of: 'ui://Home/Button', name: 'go', x: 0, y: 0 } as const;
  it.each<[string, ChildDef, Partial<ComponentDef>?]>([
    ['no controller "tabs"', { ...press, pages: [{ controller: 'tabs', show: [0] }] }],
    ['"tab" has no page "middle"', { ...press, drives: { controller: 'tab', page: 'middle' } }],
    ['no controller "button"', { ...press, show: { button: 'disabled' } }],
    ['touch area only 40', { ...press, height: 40 }],
    ['text of size 18', { type: 'text', name: 'go', x: 0, y: 0, size: 18, colour: '#4A2A38' }],
    ['follows "ground"', { ...press, follow: [{ to: 'ground', x: 'stretch' }] }],
    ['"in" moves it', press, { transitions: [{ name: 'in', tracks: [{ child: 'gone', prop: 'x', keys: [] }] }] }],
    ['twice', press, { name: 'Button' }],
  ])('%s', (fault, child, more) => {
    expect(faults(child, more).join()).toContain(fault);
  });

  it('a sound screen has none', () => {
    expect(faults({ ...press, pages: [{ controller: 'tab', show: ['left'], set: { 1: { x: 4 } } }] })).toEqual([]);
  });
});
