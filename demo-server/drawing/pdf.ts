import PDFDocument from 'pdfkit';

const MARGIN = 56;
const COLUMN = 84;

/**
 * Lines of text as a PDF file, on as many pages as they need. The first line is the title; each tab begins a column
 * of figures at the right. The text is left uncompressed, so that `pdfText` can find it.
 */
export function pdf([title = '', ...lines]: string[]): Buffer {
  const file = new PDFDocument({ size: 'A4', margin: MARGIN, compress: false, info: { Title: title } });
  file.fontSize(20).text(title).moveDown().fontSize(10);
  for (const line of lines) {
    const [text = '', ...figures] = line.split('\t');
    file.table({
      defaultStyle: { border: 0, padding: [3, 0] },
      columnStyles: ['*', ...figures.map(() => COLUMN)],
      data: [[text || ' ', ...figures.map((text) => ({ text, align: { x: 'right' as const } }))]],
    });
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
