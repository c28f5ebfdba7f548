import { encode as encodePng } from 'fast-png';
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
        const [start, end] = [from, to].map((x) => Math.min(count, Math.max(0, Math.round(x * count)))) as [
          number,
          number,
        ];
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
    return [
      { colour, ellipse: [x, y, radius, radius] },
      {
        colour,
        corners: [
          [x + dx, y + dy],
          [nextX + dx, nextY + dy],
          [nextX - dx, nextY - dy],
          [x - dx, y - dy],
        ],
      },
    ];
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
  const data = new Uint8Array(width * height * 3);
  for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) data.set(pixel(x, y), (y * width + x) * 3);
  return Buffer.from(encodePng({ width, height, data, channels: 3 }));
}
