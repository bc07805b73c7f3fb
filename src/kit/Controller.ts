import { EventDispatcher } from '../foundation/EventDispatcher';

/** A set of pages, one of which shows. What the package ties to a page follows at once. */
export declare class Controller extends EventDispatcher {
  static readonly CHANGED: 'changed';
  /** Off: values tied to pages are set at once even where the package eases them. */
  static easing: boolean;
  readonly name: string;
  readonly pages: readonly string[];
  /** Index of the page that shows; an index outside the pages changes nothing. */
  page: number;
  /** Name of the page that shows; an unknown name changes nothing. */
  pageName: string;
  readonly previousPage: number;
}
