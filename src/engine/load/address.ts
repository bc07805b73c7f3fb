import type { ResourceType } from './Loader';

const kinds: Record<string, ResourceType> = {
  png: 'image',
  jpg: 'image',
  jpeg: 'image',
  webp: 'image',
  json: 'json',
  txt: 'text',
  wav: 'sound',
  mp3: 'sound',
  ogg: 'sound',
};

/** Whether an address needs nothing before it: "https:…", "//host/…", "data:…". */
export function isComplete(url: string): boolean {
  return /^([a-z][a-z\d+.-]*:|\/\/)/i.test(url);
}

/** Folder and path with exactly one "/" between them; a path without folder stays relative to the page. */
export function join(folder: string, path: string): string {
  return folder ? `${folder.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}` : path;
}

export function kindOf(url: string): ResourceType {
  const extension = /\.(\w+)(?:[?#].*)?$/.exec(url)?.[1] ?? '';
  return kinds[extension.toLowerCase()] ?? 'buffer';
}

/** The address of a file in the same folder. */
export function sibling(url: string, name: string): string {
  return url.slice(0, url.lastIndexOf('/') + 1) + name;
}

/** Adds the extension to a name that has none. */
export function withExtension(url: string, extension: string): string {
  return /\.\w+$/.test(url) ? url : url + extension;
}
