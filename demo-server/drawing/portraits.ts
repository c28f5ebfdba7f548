import type { Random } from '../random.ts';
import { arc, mirrored, type Picture, type Point, type Shape } from './shapes.ts';

const GROUNDS = ['#f0e6d8', '#e5e2ee', '#dcebe3', '#f0dfdc', '#dde6ef', '#ece7d4'];
const CLOTHES = ['#1c2540', '#7a3f3a', '#3e4b6b', '#2c6e4f', '#4b4470', '#8a6a2f', '#56606e'];
const SKIN = ['#f2cfb3', '#e3b08a', '#c98f62', '#b57f52', '#8d5b3b', '#6b442b'];
const HAIR = ['#211915', '#2f211a', '#4a3020', '#7a4d28', '#a8743a'];
const GREY = ['#8d8a86', '#b9b5ae', '#d6d2ca'];
const PAPER = '#ffffff';

const ellipse = (colour: string, ...at: [number, number, number, number]): Shape => ({ colour, ellipse: at });
const corners = (colour: string, points: Point[]): Shape => ({ colour, corners: points });

/** Hair that lies behind the head, and hair over the forehead. */
type Style = (hair: string) => [behind: Shape[], before: Shape[]];

const fringe = (hair: string, parting: number) =>
  corners(hair, [...arc(0.5, 0.42, 0.165, 0.2, 190, 350), [0.645, 0.42], [parting, 0.3], [0.355, 0.42]]);

const WOMEN: Style[] = [
  // to the chin
  (hair) => [
    [
      ellipse(hair, 0.5, 0.37, 0.25, 0.24),
      corners(hair, [
        [0.25, 0.37],
        [0.75, 0.37],
        ...arc(0.7, 0.58, 0.05, 0.05, 0, 90),
        ...arc(0.3, 0.58, 0.05, 0.05, 90, 180),
      ]),
    ],
    [fringe(hair, 0.52)],
  ],
  // long
  (hair) => [
    [
      ellipse(hair, 0.5, 0.38, 0.23, 0.24),
      corners(hair, [
        [0.27, 0.38],
        [0.73, 0.38],
        [0.77, 0.82],
        [0.23, 0.82],
      ]),
    ],
    [fringe(hair, 0.44)],
  ],
  // a bun
  (hair) => [[ellipse(hair, 0.5, 0.17, 0.085, 0.08), ellipse(hair, 0.5, 0.39, 0.185, 0.2)], [fringe(hair, 0.5)]],
  // curls
  (hair) => [
    [
      ...arc(0.5, 0.39, 0.18, 0.19, 130, 410)
        .filter((_, index) => index % 3 === 0)
        .map(([x, y]) => ellipse(hair, x, y, 0.095, 0.095)),
      ellipse(hair, 0.5, 0.36, 0.19, 0.19),
    ],
    [fringe(hair, 0.56)],
  ],
  // short, combed to one side
  (hair) => [
    [ellipse(hair, 0.5, 0.385, 0.19, 0.205)],
    [
      corners(hair, [
        ...arc(0.5, 0.42, 0.175, 0.215, 180, 360),
        [0.655, 0.46],
        [0.6, 0.33],
        [0.42, 0.345],
        [0.345, 0.47],
      ]),
    ],
  ],
];

const MEN: Style[] = [
  (hair) => [
    [],
    [
      corners(hair, [
        ...arc(0.5, 0.41, 0.165, 0.205, 178, 362),
        [0.64, 0.37],
        [0.6, 0.315],
        [0.41, 0.315],
        [0.36, 0.37],
      ]),
    ],
  ],
  (hair) => [
    [],
    [
      corners(hair, [
        ...arc(0.5, 0.4, 0.168, 0.215, 178, 362),
        [0.645, 0.37],
        [0.63, 0.3],
        [0.46, 0.335],
        [0.38, 0.29],
        [0.355, 0.37],
      ]),
    ],
  ],
  (hair) => [
    [],
    [
      ...arc(0.5, 0.345, 0.125, 0.095, 180, 360)
        .filter((_, index) => index % 3 === 0)
        .map(([x, y]) => ellipse(hair, x, y, 0.062, 0.062)),
      corners(hair, arc(0.5, 0.37, 0.155, 0.13, 190, 350)),
    ],
  ],
  // bald
  () => [[], []],
  // bald on top
  (hair) => [[ellipse(hair, 0.5, 0.43, 0.175, 0.12)], []],
];

const beard = (hair: string) =>
  corners(hair, [
    [0.349, 0.46],
    [0.4, 0.5],
    [0.46, 0.515],
    [0.54, 0.515],
    [0.6, 0.5],
    [0.651, 0.46],
    ...arc(0.5, 0.5, 0.15, 0.18, 5, 175),
  ]);
const moustache = (hair: string): Shape => ({
  colour: hair,
  line: [
    [0.445, 0.535],
    [0.5, 0.52],
    [0.555, 0.535],
  ],
  width: 0.03,
});
const glasses = (colour: string): Shape[] =>
  [0.435, 0.565]
    .map((x): Shape => ({ colour, line: arc(x, 0.445, 0.05, 0.05), width: 0.013 }))
    .concat({
      colour,
      line: [
        [0.485, 0.44],
        [0.515, 0.44],
      ],
      width: 0.013,
    });

const collar = (): Shape[] => {
  const left: Point[] = [
    [0.415, 0.715],
    [0.5, 0.875],
    [0.5, 0.82],
    [0.44, 0.7],
  ];
  return [
    corners(PAPER, [
      [0.415, 0.72],
      [0.585, 0.72],
      [0.5, 0.875],
    ]),
    corners(PAPER, left),
    corners(PAPER, mirrored(left)),
  ];
};
const tie = (colour: string) =>
  corners(colour, [
    [0.475, 0.8],
    [0.525, 0.8],
    [0.53, 0.85],
    [0.545, 1.02],
    [0.455, 1.02],
    [0.47, 0.85],
  ]);

/** Somebody's face: the same person always looks the same. */
export function portrait(random: Random, woman: boolean, age: number): Picture {
  const skin = random.pick(SKIN);
  // or hair and skin run into one
  const hair = age > 55 ? random.pick(GREY) : random.pick(SKIN.indexOf(skin) > 2 ? HAIR.slice(0, 2) : HAIR);
  const clothes = random.pick(CLOTHES);
  const [behind, before] = random.pick(woman ? WOMEN : MEN)(hair);
  const bald = !behind.length && !before.length;
  const face = random.next() * (bald ? 0.45 : 1); // a bald head needs a beard, or it is an egg
  return {
    ground: random.pick(GROUNDS),
    shapes: [
      ...behind,
      ellipse(clothes, 0.5, 1.04, 0.4, 0.33),
      ...collar(),
      ...(!woman && random.chance(0.35) ? [tie(random.pick(CLOTHES.filter((other) => other !== clothes)))] : []),
      corners(skin, [[0.42, 0.55], [0.58, 0.55], ...arc(0.5, 0.735, 0.08, 0.07, 0, 180)]),
      ellipse(skin, 0.5, 0.44, 0.151, 0.19),
      ...(!woman && face < 0.35 ? [beard(hair)] : !woman && face < 0.45 ? [moustache(hair)] : []),
      ...before,
      ...(random.chance(0.3) ? glasses('#2b2a30') : []),
    ],
  };
}

export const NOBODY: Picture = {
  ground: '#eceef3',
  shapes: [ellipse('#b9bfcc', 0.5, 1.04, 0.4, 0.33), ellipse('#b9bfcc', 0.5, 0.44, 0.151, 0.19)],
};
