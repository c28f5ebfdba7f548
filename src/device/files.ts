import { chooseFiles, toBase64 } from './file-input';
import { onPhone } from './platform';

export interface PickedFile {
  name: string;
  type: string;
  /** Base64 */
  data: string;
}

/** Null when the user picks none. The phone's web view opens the system's own chooser, as a browser does. */
export async function pickFile(accept?: string): Promise<PickedFile | null> {
  const [file] = await chooseFiles({ accept });
  return file ? { name: file.name, type: file.type, data: await toBase64(file) } : null;
}

/** The file is saved, but no app on the phone opens it. */
export class NoViewer extends Error {}

/** Keeps a downloaded file in the app's own folder, over one of the same name, and opens it; a browser downloads it. */
export async function saveandOpenFile(content: Blob, name: string): Promise<void> {
  const path = plainFileName(name);
  if (!onPhone()) {
    download(content, path);
    return;
  }
  const [{ Directory, Filesystem }, { FileOpener }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor-community/file-opener'),
  ]);
  const { uri } = await Filesystem.writeFile({ path, data: await toBase64(content), directory: Directory.External });
  // Apps are found by the bare type: "text/csv;charset=utf-8" would find none.
  await FileOpener.open({ filePath: uri, contentType: content.type.split(';')[0] }).catch((cause: unknown) => {
    throw new NoViewer(content.type, { cause });
  });
}

/** Names come from records ("INV/2026/0001"): whatever a file system reads as more than a name becomes a dash. */
export function plainFileName(name: string): string {
  const plain = name
    .replace(/[/\\:*?"<>|\u0000-\u001f\u007f]+/g, '-')
    .trim()
    .replace(/^\.+/, '');
  return plain || 'file';
}

function download(content: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  // Some browsers read the content only after the user has agreed.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
