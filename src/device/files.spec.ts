/*
 * Checks how file names are made plain, and how files and pictures are picked and saved in a
 * browser. No chooser opens: `choose` replaces the click of inputs and answers at once, which
 * works because `chooseFiles` adds its listeners before it clicks. So a test calls `choose` ahead
 * of the code that picks, and the mocks are undone after each test.
 */
import { pickPictures, takePicture } from './camera';
import { pickFile, plainFileName, saveandOpenFile } from './files';

describe('plain file names', () => {
  // Runs of forbidden signs become one dash before leading dots go: "../../databases/app.db" turns
  // into "..-..-databases-app.db", then loses its first two dots. ".." loses everything and falls
  // back to "file".
  it.each([
    ['INV/2026/0001.pdf', 'INV-2026-0001.pdf'],
    ['../../databases/app.db', '-..-databases-app.db'],
    ['C:\\temp\\a.txt', 'C-temp-a.txt'],
    ['Contrato Peña 50% #2.pdf', 'Contrato Peña 50% #2.pdf'],
    ['..', 'file'],
    ['', 'file'],
  ])('%s', (name, expected) => expect(plainFileName(name)).toBe(expected));
});

describe('in a browser', () => {
  const JPEG = new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 1]);

  /** The user's answer to the file chooser. */
  function choose(files: File[] | null): void {
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      // The setter of `files` takes only a FileList, so an own property hides it.
      if (files) Object.defineProperty(this, 'files', { value: files });
      this.dispatchEvent(new Event(files ? 'change' : 'cancel'));
    });
  }
  afterEach(() => vi.restoreAllMocks());

  it('reads a picked file as plain Base64 and leaves no input behind', async () => {
    choose([new File(['hola'], 'nota.txt', { type: 'text/plain' })]);
    expect(await pickFile()).toEqual({ name: 'nota.txt', type: 'text/plain', data: 'aG9sYQ==' });
    choose([new File([], 'vacío.txt')]);
    expect((await pickFile())?.data).toBe('');
    expect(document.querySelector('input')).toBeNull();
  });

  it('takes a closed chooser for no choice', async () => {
    choose(null);
    expect(await pickFile()).toBeNull();
    expect(await takePicture()).toBeNull();
    expect(await pickPictures()).toEqual([]);
  });

  it('keeps JPEG data as they are and leaves out a picture that cannot be read', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    // Only the GIF gets this far: the JPEG is known by its first three bytes, "/9j/" in Base64,
    // and is encoded without being drawn.
    vi.stubGlobal('createImageBitmap', () => Promise.reject(new Error('no picture')));
    choose([new File(['GIF?'], 'a.gif'), new File([JPEG], 'b.jpg')]);
    expect(await pickPictures()).toEqual(['/9j/4AE=']);
    expect(warn).toHaveBeenCalledOnce();
    vi.unstubAllGlobals();
  });

  it('downloads under the plain name', async () => {
    const links: HTMLAnchorElement[] = [];
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      links.push(this);
    });
    URL.createObjectURL = () => 'blob:1';
    await saveandOpenFile(new Blob(['x'], { type: 'application/pdf' }), 'SO/1');
    expect(links.map(({ download, href }) => [download, href])).toEqual([['SO-1', 'blob:1']]);
  });
});
