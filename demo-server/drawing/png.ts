import { crc32, deflateSync } from 'node:zlib';
import type { Picture, Shape } from './shapes.ts';

type Filled = Exclude<Shape, { line: unknown }>;

const FINE = 2; // points across each pixel: their mean makes the edges smooth
const colourOf = (hex: string) => Number.parseInt(hex.slice(1), 16);

/** A square picture as PNG, for fields that hold pictures as data. */
export function png({ ground, shapes }: Picture, size: number): Buffer {
  const count = size * FINE;
  const points = new Uint32Array(count * count).fill(colourOf(ground));
  for (const shape of shapes.flatMap(filled)) {
    const colour = colourOf(shape.colour);
    for (let row = 0; row < count; row++) {
      for (const [from, to] of spans(shape, (row + 0.5) / count)) {
        const [start, end] = [from, to].map((x) => Math.min(count, Math.max(0, Math.round(x * count)))) as [number, number];
        points.fill(colour, row * count + start, row * count + end);
      }
    }
  }
  return encode(size, size, (x, y) => {
    const around = [0, 1, count, count + 1].map((next) => points[y * FINE * count + x * FINE + next]!);
    return [16, 8, 0].map((shift) => around.reduce((sum, colour) => sum + ((colour >> shift) & 255), 0) / 4);
  });
}

/** A line as what it covers: a dot at each of its points, and the strips between them. */
function filled(shape: Shape): Filled[] {
  if (!('line' in shape)) return [shape];
  const { colour, line, width } = shape;
  const radius = width / 2;
  return line.flatMap(([x, y], index): Filled[] => {
    const [nextX, nextY] = line[index + 1] ?? [x, y];
    const length = Math.hypot(nextX - x, nextY - y) || 1;
    const [dx, dy] = [((nextY - y) / length) * radius, ((x - nextX) / length) * radius];
    return [{ colour, ellipse: [x, y, radius, radius] }, { colour, corners: [[x + dx, y + dy], [nextX + dx, nextY + dy], [nextX - dx, nextY - dy], [x - dx, y - dy]] }];
  });
}

/** From where to where a shape covers a horizontal line. */
function spans(shape: Filled, y: number): [number, number][] {
  if ('ellipse' in shape) {
    const [cx, cy, width, height] = shape.ellipse;
    const half = width * Math.sqrt(1 - ((y - cy) / height) ** 2);
    return half > 0 ? [[cx - half, cx + half]] : [];
  }
  const crossings: number[] = [];
  let [ax, ay] = shape.corners.at(-1)!;
  for (const [bx, by] of shape.corners) {
    if (ay > y !== by > y) crossings.push(ax + ((bx - ax) * (y - ay)) / (by - ay));
    [ax, ay] = [bx, by];
  }
  crossings.sort((a, b) => a - b);
  return Array.from({ length: crossings.length / 2 }, (_, index) => [crossings[2 * index]!, crossings[2 * index + 1]!]);
}

/** Any picture whose points can be asked for one after the other. */
export function encode(width: number, height: number, pixel: (x: number, y: number) => readonly number[]): Buffer {
  const lines = Buffer.alloc((width * 3 + 1) * height);
  let at = 0;
  for (let y = 0; y < height; y++) {
    at++; // each line begins with its filter: none
    for (let x = 0; x < width; x++) for (const value of pixel(x, y)) lines[at++] = value;
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, 2, 0, 0, 0], 8); // eight bits for each of red, green and blue
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([signature, chunk('IHDR', head), chunk('IDAT', deflateSync(lines)), chunk('IEND', Buffer.alloc(0))]);
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length, 0);
  frame.writeUInt32BE(crc32(body), 4);
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
}
