import type { Env } from '../orm/env.ts';
import { Random } from '../random.ts';
import { type Colour, draw, type Shape } from './png.ts';

const colour = (hex: string): Colour => [0, 2, 4].map((at) => parseInt(hex.slice(at, at + 2), 16)) as unknown as Colour;
const colours = (...hexes: string[]) => hexes.map(colour);

const [INK, BRASS, PAPER, LINE] = colours('1c2540', 'c69848', 'ffffff', 'b9bfcc') as [Colour, Colour, Colour, Colour];
const SOFT = colours('dfe5ee', 'e9e2d3', 'dcebe3', 'eadfe0', 'e4e0ee', 'd9e8ec');
const DEEP = colours('1c2540', '2f5d86', '2c6e4f', '6b3b45', '4b4470', '8a5d14');
const SKIN = colours('f2cfb3', 'e0ac86', 'c68a5e', '9a6440', '6f452b');
const HAIR = colours('2b211c', '1d1d22', '4a3020', '7a4d28', 'a8a29a', 'b5803f');

type Scene = (random: Random) => { ground: Colour; shapes: Shape[] };

const portrait = (long: boolean): Scene => (random) => {
  const skin = random.pick(SKIN);
  const hair = random.pick(SKIN.indexOf(skin) > 2 ? HAIR.slice(0, 2) : HAIR); // or hair and skin run into one
  const clothes = random.pick(DEEP);
  return {
    ground: random.pick(SOFT),
    shapes: [
      ...(long ? [{ colour: hair, ellipse: [0.5, 0.46, 0.23, 0.3] } as const] : []),
      { colour: clothes, ellipse: [0.5, 1.02, 0.38, 0.32] },
      { colour: PAPER, corners: [[0.41, 0.72], [0.59, 0.72], [0.5, 0.9]] },
      { colour: skin, box: [0.44, 0.55, 0.56, 0.74] },
      { colour: hair, ellipse: [0.5, 0.37, 0.185, 0.2] },
      { colour: skin, ellipse: [0.5, 0.44, 0.155, 0.19] },
      { colour: hair, ellipse: [long ? 0.42 : 0.5, 0.275, long ? 0.13 : 0.15, 0.06] },
    ],
  };
};

const [woman, man] = [portrait(true), portrait(false)];

const nobody: Scene = () => ({ ground: SOFT[0]!, shapes: [{ colour: LINE, ellipse: [0.5, 1.02, 0.38, 0.32] }, { colour: LINE, ellipse: [0.5, 0.42, 0.16, 0.19] }] });

const scales: Scene = (random) => {
  const tilt = random.int(-3, 3) / 100;
  const pan = (x: number, y: number): Shape[] => [
    { colour: BRASS, corners: [[x, y], [x - 0.11, y + 0.24], [x - 0.095, y + 0.24], [x, y + 0.03], [x + 0.095, y + 0.24], [x + 0.11, y + 0.24]] },
    { colour: BRASS, corners: [[x - 0.13, y + 0.24], [x + 0.13, y + 0.24], [x + 0.07, y + 0.31], [x - 0.07, y + 0.31]] },
  ];
  return {
    ground: random.pick(DEEP.slice(0, 5)),
    shapes: [
      { colour: BRASS, box: [0.485, 0.2, 0.515, 0.78] },
      { colour: BRASS, box: [0.36, 0.76, 0.64, 0.8] },
      { colour: BRASS, corners: [[0.25, 0.29 - tilt], [0.75, 0.29 + tilt], [0.75, 0.32 + tilt], [0.25, 0.32 - tilt]] },
      { colour: BRASS, ellipse: [0.5, 0.22, 0.04, 0.04] },
      ...pan(0.26, 0.31 - tilt),
      ...pan(0.74, 0.31 + tilt),
    ],
  };
};

const paper: Scene = (random) => ({
  ground: random.pick(SOFT),
  shapes: [
    { colour: PAPER, box: [0.27, 0.18, 0.73, 0.82] },
    { colour: random.pick(DEEP), box: [0.34, 0.26, 0.56, 0.3] },
    ...[0.38, 0.45, 0.52, 0.59].map((y): Shape => ({ colour: LINE, box: [0.34, y, 0.66 - random.int(0, 9) / 100, y + 0.02] })),
    { colour: BRASS, ellipse: [0.61, 0.71, 0.055, 0.055] },
  ],
});

const town: Scene = (random) => ({
  ground: random.pick(SOFT),
  shapes: [
    { colour: BRASS, ellipse: [random.int(2, 8) / 10, 0.3, 0.09, 0.09] },
    ...Array.from({ length: 24 }, (_, index): Shape => {
      const left = -1 + index * 0.125;
      return { colour: random.pick(DEEP.slice(0, 2)), box: [left, random.int(45, 75) / 100, left + 0.12, 1] };
    }),
    { colour: INK, box: [-9, 0.9, 9, 9] },
  ],
});

const flag: Scene = (random) => {
  const [first, second, third] = random.some([...DEEP, BRASS, PAPER], 3) as [Colour, Colour, Colour];
  return { ground: first, shapes: [{ colour: second, box: [-9, 0.34, 9, 0.67] }, { colour: third, box: [-9, 0.67, 9, 9] }] };
};

const SCENES: Record<string, Scene> = {
  'res.company': scales,
  'res.country': flag,
  'res.partner.office': town,
  'event.event': town,
  'sponsor.ad': town,
};

function sceneOf(env: Env, model: string, id: number, field: string): Scene {
  if (field.includes('background') || field.includes('banner')) return town;
  if (model !== 'res.partner') return SCENES[model] ?? paper;
  return env.get(model, id, 'is_company') ? scales : env.get(model, id, 'sex') === 'f' ? woman : man;
}

const drawn = new Map<string, Buffer>();

/** A picture for a record that was never given one: always the same. */
export function picture(env: Env, model: string, id: number, field: string, width: number, height: number): Buffer {
  if (model === 'res.users') return picture(env, 'res.partner', env.get(model, id, 'partner_id'), field, width, height);
  const scene = sceneOf(env, model, id, field);
  return render(scene, `${model} ${id}`, width, height);
}

/** What stands for a picture that was taken away. */
export const placeholder = (width: number, height: number) => render(nobody, '', width, height);

/** For a picture field: what it reads as until somebody stores a picture. */
export const drawnImage = (model: string) => (env: Env, id: number) => picture(env, model, id, 'image', 96, 96).toString('base64');

function render(scene: Scene, seed: string, width: number, height: number): Buffer {
  const { ground, shapes } = scene(new Random(seed));
  const key = JSON.stringify([ground, shapes, width, height]);
  const image = drawn.get(key) ?? draw(width, height, ground, shapes);
  drawn.set(key, image);
  return image;
}
