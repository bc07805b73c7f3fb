import { parseJson } from '../foundation/values';

/** A value as the text that a store of texts keeps. */
export function toEnvelope(value: unknown): string {
  return JSON.stringify({ type: typeof value, value });
}

/** The value behind the text; the fallback where there is no text, and undefined for a text of somebody else's. */
export function readEnvelope(text: string | null | undefined, fallback: unknown): unknown {
  if (!text) return fallback;
  return (parseJson(text) as { value?: unknown } | null | undefined)?.value;
}
