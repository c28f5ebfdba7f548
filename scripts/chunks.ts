// Which files of the build hold which code, by the build's own statistics.
import { readFileSync } from 'node:fs';

interface Output {
  readonly entryPoint?: string;
  readonly imports: readonly { readonly path: string; readonly kind: string }[];
}

export const BUILT = 'dist/orvane/browser';

const { outputs } = JSON.parse(readFileSync('dist/orvane/browser-stats.json', 'utf8')) as {
  outputs: Record<string, Output>;
};

/** The files that must be there before these sources can run. */
function chunksOf(...sources: string[]): string[] {
  const files = new Set(
    sources.map((source) => {
      const file = Object.keys(outputs).find((name) => outputs[name]?.entryPoint === source);
      if (!file) throw new Error(`No file of the build begins with ${source}`);
      return file;
    }),
  );
  for (const file of files) {
    for (const { path, kind } of outputs[file]?.imports ?? []) if (kind === 'import-statement') files.add(path);
  }
  return [...files];
}

export const FIRST_CHUNKS = chunksOf('src/main.ts');

/** What a signed-in user needs beyond those to see the first post. */
export const SIGNED_IN_CHUNKS = chunksOf(
  'src/shell/menu.page.ts',
  'src/shell/tabs.page.ts',
  'src/wall/tab1.page.ts',
).filter((file) => !FIRST_CHUNKS.includes(file));
