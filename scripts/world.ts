import { buildWorld, type WorldReport } from '../world/build/index';
import { refusal } from './refusal';

/** Builds the world and says how long it took and what is missing. */
export async function prepareWorld(): Promise<WorldReport> {
  const start = performance.now();
  const report = await buildWorld();
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  console.log(
    report.written > 0 ? `World: ${report.written} files made in ${seconds} s` : `World: unchanged (${seconds} s)`,
  );
  for (const line of report.missing) console.warn(`  ${line}`);
  return report;
}

export async function run(): Promise<void> {
  const { missing } = await prepareWorld();
  if (missing.length > 0) throw refusal(`${missing.length} things are missing; placeholders stand in their places.`);
}
