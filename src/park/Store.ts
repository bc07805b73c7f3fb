import { Building } from './Building';

/** Sells to visitors, open or not, until it is full. */
export class Store extends Building {}
