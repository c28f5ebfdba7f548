import { crc32, deflateSync } from 'node:zlib';
import type { Picture, Point, Shape } from './shapes.ts';

type Test = (x: number, y: number) => boolean;
interface Layer { colour: number; holds: Test; left: number; top: number; right: number; bottom: number }

const SAMPLES = [0.25, 0.75];
const colourOf = (hex: string) => Number.parseInt(hex.slice(1), 16);

/** A square picture as PNG, for fields that hold pictures as data. */
export function png({ ground, shapes }: Picture, size: number): Buffer {
  const layers = shapes.toReversed().map(layer);
  const bottom = colourOf(ground);
  return encode(size, size, (x, y) => {
    const sum = [0, 0, 0];
    for (const dy of SAMPLES) {
      for (const dx of SAMPLES) {
        const [px, py] = [(x + dx) / size, (y + dy) / size];
        const colour = layers.find((one) => px >= one.left && px <= one.right && py >= one.top && py <= one.bottom && one.holds(px, py))?.colour ?? bottom;
        for (const [index, shift] of [16, 8, 0].entries()) sum[index]! += (colour >> shift) & 255;
      }
    }
    return sum.map((value) => value / 4) as [number, number, number];
  });
}

function layer(shape: Shape): Layer {
  const colour = colourOf(shape.colour);
  if ('ellipse' in shape) {
    const [cx, cy, width, height] = shape.ellipse;
    return { colour, holds: (x, y) => ((x - cx) / width) ** 2 + ((y - cy) / height) ** 2 <= 1, left: cx - width, right: cx + width, top: cy - height, bottom: cy + height };
  }
  const [points, edge] = 'line' in shape ? [shape.line, shape.width / 2] : [shape.corners, 0];
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  return {
    colour, holds: 'line' in shape ? stroke(points, edge) : polygon(points),
    left: Math.min(...xs) - edge, right: Math.max(...xs) + edge, top: Math.min(...ys) - edge, bottom: Math.max(...ys) + edge,
  };
}

function polygon(points: readonly Point[]): Test {
  const sides = points.map((point, index) => [...point, ...points.at(index - 1)!] as const);
  return (x, y) => {
    let inside = false;
    for (const [ax, ay, bx, by] of sides) if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) inside = !inside;
    return inside;
  };
}

function stroke(points: readonly Point[], radius: number): Test {
  const parts = points.slice(1).map(([bx, by], index) => {
    const [ax, ay] = points[index]!;
    return { ax, ay, dx: bx - ax, dy: by - ay, length: (bx - ax) ** 2 + (by - ay) ** 2 || 1 };
  });
  return (x, y) => parts.some(({ ax, ay, dx, dy, length }) => {
    const along = Math.max(0, Math.min(1, ((x - ax) * dx + (y - ay) * dy) / length));
    return (x - ax - along * dx) ** 2 + (y - ay - along * dy) ** 2 <= radius * radius;
  });
}

/** Any picture whose points can be asked for one after the other. */
export function encode(width: number, height: number, pixel: (x: number, y: number) => readonly [number, number, number]): Buffer {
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
