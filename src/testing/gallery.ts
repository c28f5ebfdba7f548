/** JPEG data, as its first bytes say. */
export const jpegFile = (end: number) => new Blob([new Uint8Array([0xff, 0xd8, 0xff, end])]);

/** Answers the file chooser that a tap has just opened. */
export function chooseFiles(...files: Blob[]): void {
  const chooser = document.querySelector('input[type=file]')!;
  Object.defineProperty(chooser, 'files', { value: files });
  chooser.dispatchEvent(new Event('change'));
}

/** No picture is encoded until the function that this gives is called. */
export function holdEncoding(): () => void {
  const waiting: (() => void)[] = [];
  const reading = vi.spyOn(FileReader.prototype, 'readAsDataURL').mockImplementation(function (this: FileReader, blob) {
    waiting.push(() => this.readAsDataURL(blob));
  });
  return () => {
    reading.mockRestore();
    for (const goOn of waiting) goOn();
  };
}
