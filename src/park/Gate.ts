import { Building } from './Building';

/** The first page: it sells tickets while it is open. */
export class Gate extends Building {}
