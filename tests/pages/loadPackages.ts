import { loader, type ResourceEntry } from '../../src/engine/load/Loader';
import { Handler } from '../../src/foundation/Handler';
import { Zip } from '../../src/foundation/Zip';
import { UIPackage } from '../../src/kit/UIPackage';
import type { PackageFile } from '../../world/format/package';
import type { PackageDef } from '../../world/format/screen';

/** Packages with all their pictures, as the game has them once it has used them. */
export function loadPackages(packages: readonly PackageDef[], done: () => void): void {
  const descriptions = packages.map(({ path }): ResourceEntry => ({ url: `${path}.obj`, type: 'buffer' }));
  const add = () => {
    for (const { path } of packages) UIPackage.addPackage(path);
    done();
  };
  const loadAtlases = () => {
    const atlases = packages.flatMap(({ path }) => {
      const file: PackageFile = Zip.inflate2json(loader.getRes(`${path}.obj`));
      const folder = path.slice(0, path.lastIndexOf('/') + 1);
      return file.atlases.map((atlas): ResourceEntry => ({ url: folder + atlas, type: 'image' }));
    });
    loader.load(atlases, Handler.create(null, add));
  };
  loader.load(descriptions, Handler.create(null, loadAtlases));
}
