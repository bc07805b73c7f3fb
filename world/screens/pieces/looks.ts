import type { PageLook } from '../../format/screen';

/** For what shows on some pages of a controller only. */
export const on = (controller: string, ...pages: (string | number)[]): PageLook[] => [{ controller, show: pages }];
