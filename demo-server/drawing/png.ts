import { crc32, deflateSync } from 'node:zlib';

export type Colour = readonly [number, number, number];
/** Shapes on a square from 0 to 1; a picture that is no square shows more to the sides, or above and below. */
export type Shape =
  | { colour: Colour; ellipse: readonly [x: number, y: number, width: number, height: number] }
  | { colour: Colour; box: readonly [left: number, top: number, right: number, bottom: number] }
  | { colour: Colour; corners: readonly (readonly [number, number])[] };

type Test = (x: number, y: number) => boolean;

const SAMPLES = [0.25, 0.75];

export function draw(width: number, height: number, ground: Colour, shapes: Shape[]): Buffer {
  const layers = shapes.toReversed().map((shape) => ({ colour: shape.colour, holds: test(shape) }));
  const unit = Math.min(width, height);
  const [left, top] = [(width - unit) / 2, (height - unit) / 2];
  const lines = Buffer.alloc((width * 3 + 1) * height);
  let at = 0;
  for (let y = 0; y < height; y++) {
    at++; // each line begins with its filter: none
    for (let x = 0; x < width; x++) {
      let [red, green, blue] = [0, 0, 0];
      for (const dy of SAMPLES) {
        const py = (y + dy - top) / unit;
        for (const dx of SAMPLES) {
          const px = (x + dx - left) / unit;
          const colour = layers.find(({ holds }) => holds(px, py))?.colour ?? ground;
          red += colour[0];
          green += colour[1];
          blue += colour[2];
        }
      }
      lines[at++] = red / 4;
      lines[at++] = green / 4;
      lines[at++] = blue / 4;
    }
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, 2, 0, 0, 0], 8); // eight bits for each of red, green and blue
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([signature, chunk('IHDR', head), chunk('IDAT', deflateSync(lines)), chunk('IEND', Buffer.alloc(0))]);
}

function test(shape: Shape): Test {
  if ('box' in shape) {
    const [left, top, right, bottom] = shape.box;
    return (x, y) => x >= left && x <= right && y >= top && y <= bottom;
  }
  if ('ellipse' in shape) {
    const [cx, cy, width, height] = shape.ellipse;
    return (x, y) => ((x - cx) / width) ** 2 + ((y - cy) / height) ** 2 <= 1;
  }
  const sides = shape.corners.map((corner, index, all) => [...corner, ...all.at(index - 1)!] as const);
  return (x, y) => {
    let inside = false;
    for (const [ax, ay, bx, by] of sides) if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) inside = !inside;
    return inside;
  };
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length, 0);
  frame.writeUInt32BE(crc32(body), 4);
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
}
