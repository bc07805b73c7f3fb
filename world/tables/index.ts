/** The configuration sections as the archive holds them: section name to value, made anew at each call. */
export function makeConfig(): Record<string, unknown> {
  return {};
}
