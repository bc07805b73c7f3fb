import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const root = fileURLToPath(new URL('../..', import.meta.url));
const endGame = `${root}tests/unit/endGame.ts`;

/** The world's sources are only read, and a test's own file is loaded for it alone. */
const holdsNothing = /^world\/|node_modules|\.test\.ts/;

/** Lets each module tell `endGame` what it holds when it has been loaded. */
export const keepBeginnings: Plugin = {
  name: 'keep beginnings',
  transform(code, id) {
    if (!id.startsWith(root) || id === endGame || holdsNothing.test(id.slice(root.length))) return;
    const held: string[] = [];
    const variables: string[] = [];
    for (const statement of this.parse(code).body) {
      const declared = statement.type === 'ExportNamedDeclaration' ? statement.declaration : statement;
      if (declared?.type === 'ClassDeclaration') held.push(declared.id!.name);
      if (declared?.type !== 'VariableDeclaration') continue;
      for (const { id: target } of declared.declarations) {
        if (target.type !== 'Identifier') continue;
        if (declared.kind === 'const') held.push(target.name);
        else variables.push(`[() => ${target.name}, (value) => { ${target.name} = value; }]`);
      }
    }
    const note = `noteBeginning(${JSON.stringify(id)}, [${held}], [${variables}]);`;
    return { code: `${code}\nimport { noteBeginning } from ${JSON.stringify(endGame)};\n${note}`, map: null };
  },
};
