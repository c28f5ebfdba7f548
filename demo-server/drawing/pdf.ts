import PDFDocument from 'pdfkit';

const MARGIN = 56;
const COLUMN = 84;
const GAP = 6;

/**
 * Lines of text as a PDF file, on as many pages as they need. The first line is the title; each tab begins a column
 * of figures at the right. The text is left uncompressed, so that `pdfText` can find it.
 */
export function pdf([title = '', ...lines]: string[]): Buffer {
  const file = new PDFDocument({ size: 'A4', margin: MARGIN, compress: false, info: { Title: title } });
  file.fontSize(20).text(title).moveDown().fontSize(10);
  for (const line of lines) {
    const [text = '', ...figures] = line.split('\t');
    // placed by hand: the library's tables cut off the last word of some cells
    const width = file.page.width - 2 * MARGIN - figures.length * COLUMN;
    const height = file.heightOfString(text || ' ', { width }) + GAP;
    if (file.y + height > file.page.maxY()) file.addPage();
    const top = file.y;
    file.text(text, MARGIN, top, { width });
    figures.forEach((figure, index) =>
      file.text(figure, MARGIN + width + index * COLUMN, top, { width: COLUMN, align: 'right' }),
    );
    file.y = top + height;
  }
  file.end();
  const parts: Buffer[] = [];
  for (let part; (part = file.read() as Buffer | null);) parts.push(part);
  return Buffer.concat(parts);
}

/** What such a file says, a cell a line: for tests. */
export function pdfText(file: Buffer): string {
  const cells = [...file.toString('latin1').matchAll(/^\[(.*)\] TJ$/gm)].map(
    ([, pieces = '']) => pieces.match(/(?<=<)\w*/g)?.join('') ?? '',
  );
  return cells.map((cell) => Buffer.from(cell, 'hex').toString('latin1')).join('\n');
}
