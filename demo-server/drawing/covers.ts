/*
 * Composes background pictures as lists of flat shapes in one range of tones: wide scenes, the
 * same with pennants, and the front of a house. Shapes are given back to front, as later ones
 * cover earlier ones, and y grows downwards. The scenes run from x = -2 to 3, evenly around the
 * middle at 0.5, which leaves room for wide formats; the house itself stays within 0 to 1. Chance
 * comes from the generator passed in, so equal seeds give equal pictures.
 */
import type { Random } from '../random.ts';
import { arc, box, type Picture, type Shape } from './shapes.ts';

/** From the ground up to the lightest tone. */
type Tones = readonly [string, string, string, string, string];
export const TONES: readonly Tones[] = [
  ['#232d4a', '#28345a', '#2f3a62', '#36426c', '#3e4a76'],
  ['#4b262c', '#542c33', '#5e343b', '#693d44', '#754850'],
  ['#2b4139', '#314a41', '#39544a', '#415f54', '#4a6a5f'],
  ['#6d4a16', '#77531b', '#825d22', '#8d682b', '#997436'],
  ['#363f4e', '#3d4757', '#465061', '#4f5a6c', '#596477'],
  ['#253f5c', '#2b4766', '#325071', '#3a597b', '#436386'],
];

type Scene = (random: Random, tones: Tones) => Shape[];
/**
 * The end is left out: from -2 to 3 in steps of 0.19 there are 27 items, the last at 2.94. An item
 * can still reach past the end by its own width.
 */
const row = <T>(from: number, to: number, step: number, make: (x: number) => T): T[] =>
  Array.from({ length: Math.ceil((to - from) / step) }, (_, index) => make(from + index * step));

const temple: Scene = (_random, [, dark, low, mid, light]) => [
  { colour: dark, ellipse: [1.25, 0.2, 0.38, 0.38] },
  {
    colour: low,
    corners: [
      [-1.3, 0.3],
      [0.5, -0.13],
      [2.3, 0.3],
    ],
  },
  {
    colour: dark,
    corners: [
      [-0.75, 0.27],
      [0.5, -0.03],
      [1.75, 0.27],
    ],
  },
  box(light, -2, 0.3, 3, 0.41),
  ...row(-1.99, 3, 0.33, (x): Shape[] => [
    box(mid, x, 0.41, x + 0.2, 0.46),
    box(low, x + 0.035, 0.46, x + 0.165, 1.2),
    box(dark, x + 0.12, 0.46, x + 0.165, 1.2),
  ]).flat(),
];

/**
 * The ground tone is dropped here, so no book vanishes into the background, and tones[3] is the
 * lightest tone, used for the boards.
 */
const shelves: Scene = (random, [, ...tones]) =>
  [0.02, 0.52].flatMap((top): Shape[] => {
    const books: Shape[] = [];
    for (let x = -2; x < 3;) {
      const [wide, high] = [random.int(5, 11) / 100, random.int(30, 41) / 100];
      const colour = random.pick(tones);
      if (random.chance(0.1)) x += 0.06;
      // Books stand on the board at top + 0.44: on the upper shelf, one that is 0.35 high runs
      // from 0.11 to 0.46.
      books.push(box(colour, x, top + 0.44 - high, x + wide, top + 0.44));
      if (random.chance(0.5)) books.push(box(random.pick(tones), x, top + 0.5 - high, x + wide, top + 0.53 - high));
      x += wide + 0.008;
    }
    return [...books, box(tones[3], -2, top + 0.44, 3, top + 0.48)];
  });

const skyline: Scene = (random, [, dark, low, mid, light]) => [
  { colour: dark, ellipse: [random.int(-4, 14) / 10, 0.34, 0.2, 0.2] },
  ...row(-2, 3, 0.19, (x) => box(dark, x, random.int(30, 58) / 100, x + 0.185, 1.2)),
  ...row(-2, 3, 0.26, (x): Shape[] => {
    const top = random.int(44, 72) / 100;
    const windows = row(x + 0.03, x + 0.2, 0.06, (left) =>
      row(top + 0.06, 0.86, 0.09, (up) =>
        random.chance(0.6) ? [box(random.chance(0.15) ? light : mid, left, up, left + 0.03, up + 0.045)] : [],
      ),
    ).flat(2);
    return [
      box(low, x, top, x + 0.23, 1.2),
      ...(random.chance(0.3)
        ? [
            {
              colour: low,
              corners: [
                [x, top],
                [x + 0.115, top - 0.09],
                [x + 0.23, top],
              ],
            } as Shape,
          ]
        : []),
      ...windows,
    ];
  }).flat(),
  box(mid, -2, 0.94, 3, 1.2),
];

const hills: Scene = (random, [, dark, low, mid, light]) => {
  // Two waves make the ridge, which stays within one and a half times high of top: for 0.42 and
  // 0.08, between 0.30 and 0.54. The row runs on to 3.1 so that its last point, at 3.04, lies
  // beyond the right end; the corners at 1.3 keep the base below the picture.
  const hill = (colour: string, top: number, high: number): Shape => {
    const shift = random.next() * 6;
    return {
      colour,
      corners: [
        [-2, 1.3],
        ...row(
          -2,
          3.1,
          0.08,
          (x) => [x, top + high * Math.sin(x * 2.3 + shift) + (high / 2) * Math.sin(x * 5.1 + shift)] as const,
        ),
        [3, 1.3],
      ],
    };
  };
  return [
    { colour: light, ellipse: [random.int(-5, 15) / 10, 0.28, 0.11, 0.11] },
    hill(dark, 0.42, 0.08),
    hill(low, 0.58, 0.07),
    hill(mid, 0.76, 0.06),
    hill(light, 0.96, 0.04),
  ];
};

const arcade: Scene = (_random, [, dark, low, mid, light]) => [
  box(low, -2, 0.1, 3, 1.2),
  box(light, -2, 0.1, 3, 0.15),
  ...row(-1.95, 3, 0.46, (x): Shape[] => [
    { colour: mid, corners: [[x - 0.02, 1.2], ...arc(x + 0.17, 0.52, 0.19, 0.25, 180, 360), [x + 0.36, 1.2]] },
    { colour: dark, corners: [[x + 0.02, 1.2], ...arc(x + 0.17, 0.54, 0.15, 0.21, 180, 360), [x + 0.32, 1.2]] },
  ]).flat(),
];

const SCENES = [temple, shelves, skyline, hills, arcade];

/** A wide picture in the tones of one colour, quiet enough to lie behind a name. */
export function cover(random: Random, tones: Tones): Picture {
  return { ground: tones[0], shapes: random.pick(SCENES)(random, tones) };
}

const PENNANTS = ['#c69848', '#f3ead7', '#a8545c', '#7fa493', '#8fa3c4'];

/** The same for a day to look forward to: pennants over the roofs. */
export function festival(random: Random, tones: Tones): Picture {
  // The string hangs in arcs 1.5 wide, from 0.1 where it is tied to 0.26 at the lowest. The second
  // remainder is for negative x, where % gives a negative result: x = -2 gives -0.25, then 1.25,
  // and a height of 0.18.
  const sag = (x: number) => 0.1 + 0.16 * Math.sin((Math.PI * ((((x + 0.25) % 1.5) + 1.5) % 1.5)) / 1.5);
  return {
    ground: tones[0],
    shapes: [
      ...random.pick([skyline, hills, arcade])(random, tones),
      { colour: tones[4], line: row(-2, 3, 0.05, (x) => [x, sag(x)] as const), width: 0.012 },
      ...row(-2, 3, 0.125, (x): Shape => ({
        colour: random.pick(PENNANTS),
        corners: [
          [x, sag(x)],
          [x + 0.085, sag(x + 0.085)],
          [x + 0.042, sag(x + 0.042) + 0.13],
        ],
      })),
    ],
  };
}

/** The house that an office is in. */
export function facade(random: Random, tones: Tones): Picture {
  const [, , low, , light] = tones;
  const [wall, frame, glass] = ['#f3ead7', light, low];
  const floors = random.int(2, 3);
  // Each floor takes 0.2 above the ground line at 0.9, with 0.06 more for the edge: two floors put
  // the top at 0.44, three at 0.24.
  const top = 0.9 - floors * 0.2 - 0.06;
  return {
    ground: '#dfe5ee',
    shapes: [
      { colour: '#ffffff', ellipse: [0.2, 0.2, 0.12, 0.045] },
      { colour: '#ffffff', ellipse: [0.82, 0.13, 0.1, 0.035] },
      box('#cdd5e1', -9, 0.9, 9, 9),
      box(wall, 0.2, top, 0.8, 0.92),
      box(frame, 0.17, top - 0.04, 0.83, top + 0.01),
      ...Array.from({ length: floors }, (_, floor) =>
        [0.27, 0.44, 0.61].map((x): Shape[] => {
          const up = top + 0.06 + floor * 0.2;
          // The last floor is the lowest, since y grows downwards; its middle opening is the door,
          // drawn down to the foot of the wall.
          return floor === floors - 1 && x === 0.44
            ? [box(frame, x, up, x + 0.12, 0.92), { colour: wall, ellipse: [x + 0.1, up + 0.1, 0.008, 0.008] }]
            : [box(glass, x, up, x + 0.12, up + 0.11), box(frame, x - 0.01, up + 0.11, x + 0.13, up + 0.125)];
        }),
      ).flat(2),
    ],
  };
}
