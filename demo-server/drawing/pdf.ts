const escaped = (text: string) => text.replace(/[\\()]/g, '\\$&');

/** One page of text as a PDF file: the first line is its title, and a tab begins a second column. */
export function pdf([title = '', ...lines]: string[]): Buffer {
  const write = (text: string, size: number, x: number, y: number) => `BT /F1 ${size} Tf ${x} ${y} Td (${escaped(text)}) Tj ET\n`;
  const rows = lines.flatMap((line, index) => line.split('\t').map((text, column) => write(text, 11, 56 + column * 360, 740 - index * 20)));
  const content = write(title, 20, 56, 780) + rows.join('');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 4 0 R >> >> /Contents 5 0 R >>',
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    `<< /Length ${content.length} >>\nstream\n${content}endstream`,
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const end = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + end, 'latin1');
}
