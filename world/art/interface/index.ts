import type { Picture } from '../../format/picture';
import { bars } from './bars';
import { buttons } from './buttons';
import { cells } from './cells';
import { loading } from './loading';
import { marks } from './marks';
import { panels } from './panels';
import { stages } from './stages';

/** What all screens are built of. */
export const interfacePictures: Picture[] = [...panels, ...buttons, ...cells, ...bars, ...marks, ...loading, ...stages];
