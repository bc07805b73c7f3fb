import { defineConfig, type Plugin } from 'vite';

export const licences = 'licences.md';

/**
 * Has Chromium prepare all functions on another thread while the program comes, and not each when it is first called: a screen opens
 * sooner for the first time. It heeds only the first line, and vite puts lines of its own on top.
 */
const prepareFunctions: Plugin = {
  name: 'prepare-functions',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
      }
    },
  },
};

export default defineConfig({
  base: './',
  // Unknown addresses are answered with 404, not with the page: the game tells by that which files are missing.
  appType: 'mpa',
  // What the world's build makes lies beside the page, under the addresses that the game asks for.
  publicDir: 'build/world',
  plugins: [prepareFunctions],
  optimizeDeps: {
    // A list instead of a search: a package found late would reload the page in the middle of a game or a test.
    noDiscovery: true,
    include: ['pixi.js', 'three', 'pako'],
  },
  build: {
    // Each copy of the game must hold the notices of what it is made from.
    license: { fileName: licences },
    target: ['es2022', 'safari15'],
    // For older browsers class fields are translated: as plain assignments, since defining each takes several times longer.
    rolldownOptions: { transform: { assumptions: { setPublicClassFields: true } } },
    chunkSizeWarningLimit: 2500,
  },
});
