import { encode as encodeQr } from 'uqr';
import { encode } from './png.ts';

const INK = [28, 37, 64];
const PAPER = [255, 255, 255];

/** The code of a text as a picture, each of its squares equally wide. */
export function qrPicture(text: string, size = 250): Buffer {
  const { data, size: count } = encodeQr(text, { ecc: 'M', border: 4 });
  const scale = Math.max(2, Math.floor(size / count));
  const at = (value: number) => Math.floor(value / scale);
  return encode(count * scale, count * scale, (x, y) => (data[at(y)]?.[at(x)] ? INK : PAPER));
}
