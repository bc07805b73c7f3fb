import { type BuildOptions, buildWorld, type WorldReport } from '../world/build/index';
import { refusal } from './refusal';

/**
 * Builds the world and says how long it took and what is missing, the first few lines unless more are wanted. `quiet` says
 * nothing where nothing has changed.
 */
export async function prepareWorld({
  lines = 12,
  quiet = false,
  ...how
}: { lines?: number; quiet?: boolean } & BuildOptions = {}): Promise<WorldReport> {
  const start = performance.now();
  const report = await buildWorld(how);
  if (quiet && !report.written.length) return report;
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  console.log(
    report.written.length
      ? `World: ${report.written.length} files made in ${seconds} s`
      : `World: unchanged (${seconds} s)`,
  );
  for (const line of report.missing.slice(0, lines)) console.log(`  ${line}`);
  const more = report.missing.length - lines;
  if (more > 0) console.log(`  and ${more} more: npm run world names them all`);
  return report;
}

export async function run(): Promise<void> {
  const { missing } = await prepareWorld({ lines: Number.POSITIVE_INFINITY });
  if (missing.length > 0) throw refusal(`${missing.length} things are missing; placeholders stand in their places.`);
}
