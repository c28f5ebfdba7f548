import { encode } from './png.ts';

/** By size of the code, 1 to 9: places for correction in each block, and how much each block holds. */
const SIZES: readonly (readonly [correction: number, ...blocks: number[]])[] = [
  [10, 16], [16, 28], [26, 44], [18, 32, 32], [24, 43, 43], [16, 27, 27, 27, 27], [18, 31, 31, 31, 31], [22, 38, 38, 39, 39], [22, 36, 36, 36, 37, 37],
];
const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0);

/** A QR code for a text of up to 180 bytes, as rows of black (true) and white. */
export function qrCode(text: string): boolean[][] {
  const bytes = Buffer.from(text);
  const index = SIZES.findIndex(([, ...blocks]) => sum(blocks) >= bytes.length + 2);
  if (index < 0) throw new RangeError('The text is too long for a QR code');
  const version = index + 1;
  const code = frame(version);
  const bits = codewords(bytes, SIZES[index]!).flatMap((word) => Array.from({ length: 8 }, (_, at) => ((word >> (7 - at)) & 1) === 1));

  // two columns at a time from the right, up and down in turn, leaving out the column of the timing pattern
  const size = code.length;
  let upwards = true;
  let next = 0;
  for (let right = size - 1; right > 0; right -= 2) {
    if (right === 6) right--;
    for (let step = 0; step < size; step++) {
      const y = upwards ? size - 1 - step : step;
      for (const x of [right, right - 1]) if (code[y]![x] === undefined) code[y]![x] = (bits[next++] ?? false) !== ((x + y) % 2 === 0);
    }
    upwards = !upwards;
  }
  return code as boolean[][];
}

/** The patterns by which a reader finds and straightens a code; undefined where the data go. */
function frame(version: number): (boolean | undefined)[][] {
  const size = version * 4 + 17;
  const code = Array.from({ length: size }, () => Array.from<boolean | undefined>({ length: size }));
  const set = (x: number, y: number, black: boolean) => {
    if (x >= 0 && y >= 0 && x < size && y < size) code[y]![x] = black;
  };
  const rings = (cx: number, cy: number, radius: number, white: number[]) => {
    for (let y = -radius; y <= radius; y++) for (let x = -radius; x <= radius; x++) set(cx + x, cy + y, !white.includes(Math.max(Math.abs(x), Math.abs(y))));
  };
  for (let at = 8; at < size - 8; at++) {
    set(at, 6, at % 2 === 0);
    set(6, at, at % 2 === 0);
  }
  const last = size - 7;
  const places = version === 1 ? [] : version < 7 ? [6, last] : [6, (last + 6) / 2, last];
  for (const x of places) for (const y of places) if (!corner(x, y, last)) rings(x, y, 2, [1]);
  for (const [x, y] of [[3, 3], [size - 4, 3], [3, size - 4]] as const) rings(x, y, 4, [2, 4]);

  // how the data are masked and corrected, written twice: medium correction, first mask
  const format = 0b101010000010010;
  const bit = (value: number, at: number) => ((value >> at) & 1) === 1;
  for (let at = 0; at < 15; at++) {
    set(8, at < 6 ? at : at < 8 ? at + 1 : size - 15 + at, bit(format, at));
    set(at < 8 ? size - 1 - at : at === 8 ? 7 : 14 - at, 8, bit(format, at));
  }
  set(8, size - 8, true);
  if (version >= 7) {
    let rest = version << 12;
    for (let at = 17; at >= 12; at--) if (bit(rest, at)) rest ^= 0x1f25 << (at - 12);
    const about = (version << 12) | rest;
    for (let at = 0; at < 18; at++) {
      set(Math.floor(at / 3), size - 11 + (at % 3), bit(about, at));
      set(size - 11 + (at % 3), Math.floor(at / 3), bit(about, at));
    }
  }
  return code;
}

const corner = (x: number, y: number, last: number) => (x === 6 && y === 6) || (x === 6 && y === last) || (x === last && y === 6);

/** The bytes in blocks, each with its correction, dealt out so that a stain spreads over all of them. */
function codewords(bytes: Buffer, [correction, ...sizes]: readonly [number, ...number[]]): number[] {
  const bits = [0b0100, bytes.length >> 4, bytes.length & 15, ...[...bytes].flatMap((byte) => [byte >> 4, byte & 15]), 0]; // in fours
  const words = Array.from({ length: bits.length / 2 }, (_, at) => (bits[at * 2]! << 4) | bits[at * 2 + 1]!);
  while (words.length < sum(sizes)) words.push(0xec, 0x11);
  let start = 0;
  const blocks = sizes.map((size) => words.slice(start, (start += size)));
  const dealt = (hands: number[][]) => Array.from({ length: Math.max(...hands.map((hand) => hand.length)) }, (_, at) => hands.flatMap((hand) => hand[at] ?? [])).flat();
  return [...dealt(blocks), ...dealt(blocks.map((block) => remainder(block, correction)))];
}

const POWERS = Array.from({ length: 255 }).reduce<number[]>((found) => {
  const next = (found.at(-1) ?? 0) << 1 || 1;
  return [...found, next > 255 ? next ^ 0x11d : next];
}, []);
const times = (a: number, b: number) => (a && b ? POWERS[(POWERS.indexOf(a) + POWERS.indexOf(b)) % 255]! : 0);

/** What is left of the data divided by the polynomial of that length: the Reed-Solomon correction. */
function remainder(data: number[], length: number): number[] {
  let divisor = [1];
  for (let at = 0; at < length; at++) divisor = [...divisor, 0].map((value, index) => value ^ times(divisor[index - 1] ?? 0, POWERS[at]!));
  const rest = [...data, ...Array<number>(length).fill(0)];
  data.forEach((_, at) => {
    const factor = rest[at]!;
    divisor.forEach((value, index) => (rest[at + index]! ^= times(value, factor)));
  });
  return rest.slice(data.length);
}

const MARGIN = 4;

/** The code of a text as a picture, each of its squares equally wide. */
export function qrPicture(text: string, size = 250): Buffer {
  const code = qrCode(text);
  const count = code.length + 2 * MARGIN;
  const scale = Math.max(2, Math.floor(size / count));
  const at = (value: number) => Math.floor(value / scale) - MARGIN;
  return encode(count * scale, count * scale, (x, y) => (code[at(y)]?.[at(x)] ? [28, 37, 64] : [255, 255, 255]));
}
