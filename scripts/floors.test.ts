import { expect, it } from 'vitest';
import { checkImports } from './floors';

it.each([
  ['up', 'src/park/Gate.ts', "import { x } from '../dig/x';", 'src/dig/x, which lies higher'],
  [
    'up, over many lines',
    'src/park/a/Gate.ts',
    "import {\n  x,\n} from '../../dig/x';",
    'src/dig/x, which lies higher',
  ],
  ['up, for a type that goes on', 'src/kit/x.ts', "export type { x } from '../ui/x';", 'src/ui/x, which lies higher'],
  ['up, later', 'src/park/Gate.ts', "void import('../dig/x');", 'src/dig/x, which lies higher'],
  ['out of the world', 'world/tables/x.ts', "import { x } from '../../src/dig/x';", 'knows nothing of the program'],
  ['from nowhere', 'src/attic/x.ts', '', 'lies on no floor'],
  [
    'down, aside and into the world',
    'src/dig/a/x.ts',
    "import '../../park/x';\nimport '../b';\nimport '../../../world/x';",
    null,
  ],
  ['from the entry', 'src/main.ts', "import './boot/x';", null],
])('names an import that runs %s', (_, file, text, fault) => {
  expect(checkImports(file, text)).toEqual(fault ? [expect.stringContaining(fault)] : []);
});
