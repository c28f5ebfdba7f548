export type Point = readonly [x: number, y: number];
/** On a square from 0 to 1; a picture that is no square shows more to the sides, or above and below. */
export type Shape =
  | { colour: string; ellipse: readonly [x: number, y: number, width: number, height: number] }
  | { colour: string; corners: readonly Point[] }
  | { colour: string; line: readonly Point[]; width: number };
export interface Picture {
  ground: string;
  shapes: Shape[];
}

export const box = (colour: string, left: number, top: number, right: number, bottom: number): Shape => ({
  colour,
  corners: [
    [left, top],
    [right, top],
    [right, bottom],
    [left, bottom],
  ],
});

/** Points along an ellipse, in degrees: 0 is to the right, 90 below. */
export function arc(x: number, y: number, width: number, height: number, from = 0, to = 360): Point[] {
  const steps = Math.ceil(Math.abs(to - from) / 12);
  return Array.from({ length: steps + 1 }, (_, index) => {
    const angle = ((from + ((to - from) * index) / steps) * Math.PI) / 180;
    return [x + width * Math.cos(angle), y + height * Math.sin(angle)];
  });
}

export const mirrored = (points: readonly Point[]): Point[] => points.map(([x, y]) => [1 - x, y]);

const number = (value: number) => String(Math.round(value * 1000) / 10);
const list = (points: readonly Point[]) => points.map((point) => point.map(number).join()).join(' ');

export function svg({ ground, shapes }: Picture, width: number, height: number): string {
  const unit = Math.min(width, height);
  const [across, down] = [width / unit, height / unit];
  const [left, top, right, bottom] = [(1 - across) / 2, (1 - down) / 2, (1 + across) / 2, (1 + down) / 2].map(number);
  const parts = shapes.map((shape) => {
    if ('ellipse' in shape) {
      const [x, y, rx, ry] = shape.ellipse.map(number);
      return `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${shape.colour}"/>`;
    }
    if ('corners' in shape) return `<polygon points="${list(shape.corners)}" fill="${shape.colour}"/>`;
    return `<polyline points="${list(shape.line)}" fill="none" stroke="${shape.colour}" stroke-width="${number(shape.width)}" stroke-linecap="round" stroke-linejoin="round"/>`;
  });
  const view = `${left} ${top} ${number(across)} ${number(down)}`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view}"><path d="M${left} ${top}H${right}V${bottom}H${left}" fill="${ground}"/>${parts.join('')}</svg>`;
}
