import type { Random } from '../random.ts';
import { arc, box, type Picture, type Shape } from './shapes.ts';

const WALL = '#ece3cd';
const WOOD = ['#ab865b', '#8a6238', '#6d4625'] as const;
const SKY = '#dce9f2';
const COVERS = ['#2f3f66', '#7a3a40', '#3f6b52', '#c69848', '#5d7f8f', '#93704a'];
const CLOTHES = ['#2f3f66', '#7a3a40', '#3f6b52', '#6a5a8c', '#8a6a2f', '#4a5668'];
const SKIN = ['#f2cfb3', '#dba47c', '#b57f52', '#7a4f33'];
const HAIR = ['#211915', '#4a3020', '#8a5a30', '#a9a49b'];

const across = <T>(from: number, to: number, step: number, make: (x: number, index: number) => T): T[] =>
  Array.from({ length: Math.round((to - from) / step) }, (_, index) => make(from + index * step, index));
const disc = (colour: string, x: number, y: number, width: number, height = width): Shape => ({
  colour,
  ellipse: [x, y, width, height],
});

/** Somebody seen from the front, or from behind; `size` is the width of the shoulders. */
function person(random: Random, x: number, y: number, size: number, behind = false): Shape[] {
  const [skin, hair] = [random.pick(SKIN), random.pick(HAIR)];
  const head = size * 0.24;
  const top = y - size * 0.62;
  return [
    {
      colour: random.pick(CLOTHES),
      corners: [...arc(x, y, size / 2, size * 0.42, 180, 360), [x + size / 2, y + size], [x - size / 2, y + size]],
    },
    box(skin, x - head * 0.4, top, x + head * 0.4, y - size * 0.34),
    disc(behind ? hair : skin, x, top, head, head * 1.2),
    ...(behind
      ? []
      : [
          {
            colour: hair,
            corners: [
              ...arc(x, top - head * 0.1, head * 1.08, head * 1.25, 180, 360),
              [x + head * 0.7, top - head * 0.45],
              [x - head * 0.8, top - head * 0.35],
            ],
          } as Shape,
        ]),
  ];
}

function shelf(random: Random, left: number, right: number, top: number): Shape[] {
  const rows = [0, 0.2, 0.4].flatMap((down): Shape[] => {
    const floor = top + down + 0.18;
    const books: Shape[] = [];
    for (let x = left + 0.03; x < right - 0.05;) {
      const wide = random.int(16, 30) / 1000;
      books.push(box(random.pick(COVERS), x, floor - random.int(90, 140) / 1000, x + wide, floor));
      x += wide + (random.chance(0.12) ? 0.04 : 0.003);
    }
    return [...books, box(WOOD[1], left, floor, right, floor + 0.015)];
  });
  return [box(WOOD[0], left, top, right, 0.8), ...rows];
}

const arch = (x: number, top: number, width: number, bottom: number): Shape[] => {
  const pane = (colour: string, edge: number): Shape => ({
    colour,
    corners: [
      [x - width + edge, bottom - edge],
      ...arc(x, top, width - edge, width - edge, 180, 360),
      [x + width - edge, bottom - edge],
    ],
  });
  const bars = [
    box('#ffffff', x - 0.006, top - width, x + 0.006, bottom),
    box('#ffffff', x - width, top + 0.08, x + width, top + 0.092),
  ];
  return [
    pane('#ffffff', 0),
    pane(SKY, 0.018),
    disc('#bcd0bf', x, bottom - 0.02, width * 0.86, 0.07),
    ...bars,
    box(WALL, x - width - 0.04, bottom, x + width + 0.04, bottom + 0.06),
  ];
};

type Scene = (random: Random) => Picture;

const reading: Scene = (random) => ({
  ground: WALL,
  shapes: [
    ...arch(0.36, 0.3, 0.115, 0.62),
    ...arch(0.64, 0.3, 0.115, 0.62),
    ...shelf(random, -0.28, 0.17, 0.12),
    ...shelf(random, 0.83, 1.28, 0.12),
    box('#cdb58e', -2, 0.78, 3, 2),
    ...across(0.1, 0.9, 0.267, (x) => person(random, x + 0.1, 0.86, 0.2)).flat(),
    box(WOOD[2], -0.12, 0.9, 1.12, 1),
    ...across(0.05, 0.9, 0.28, (x): Shape => ({
      colour: '#ffffff',
      corners: [
        [x, 0.895],
        [x + 0.02, 0.87],
        [x + 0.13, 0.87],
        [x + 0.11, 0.895],
      ],
    })),
  ],
});

const desk: Scene = (random) => {
  const tone = random.pick(COVERS);
  const sheet = (x: number, y: number, turn: number): Shape[] => [
    {
      colour: '#ffffff',
      corners: [
        [x, y + turn],
        [x + 0.36, y - turn],
        [x + 0.36 + turn, y + 0.48 - turn],
        [x + turn, y + 0.48 + turn],
      ],
    },
    ...across(0, 7, 1, (line): Shape => ({
      colour: '#c9ced8',
      line: [
        [x + 0.05 + (turn * line) / 8, y + 0.08 + line * 0.05 + turn * 0.7],
        [x + (line === 6 ? 0.2 : 0.31) + (turn * line) / 8, y + 0.08 + line * 0.05 - turn * 0.5],
      ],
      width: 0.01,
    })),
  ];
  return {
    ground: WOOD[0],
    shapes: [
      ...across(-2, 3, 0.25, (x, index) => box(index % 2 ? '#b28e63' : '#a68055', x, -1, x + 0.25, 2)),
      ...sheet(0.02, 0.2, 0.02),
      ...sheet(0.42, 0.16, -0.015),
      disc(tone, 0.7, 0.55, 0.055),
      disc('#ffffff', 0.7, 0.55, 0.035),
      disc(tone, 0.7, 0.55, 0.025),
      disc('#f3ead7', 1.03, 0.3, 0.12),
      disc('#5a3a22', 1.03, 0.3, 0.095),
      {
        colour: '#f3ead7',
        line: [
          [1.13, 0.24],
          [1.19, 0.21],
        ],
        width: 0.03,
      },
      {
        colour: '#1c2540',
        line: [
          [0.3, 0.78],
          [0.62, 0.62],
        ],
        width: 0.028,
      },
      {
        colour: '#c69848',
        line: [
          [0.62, 0.62],
          [0.66, 0.6],
        ],
        width: 0.016,
      },
      disc('#3f6b52', -0.16, 0.2, 0.1),
      disc('#5d8f6d', -0.2, 0.16, 0.06),
      disc('#5d8f6d', -0.1, 0.24, 0.05),
    ],
  };
};

const houses = (random: Random, ground: number): Shape[] =>
  across(-0.4, 1.4, 0.2, (x): Shape[] => {
    const top = ground - random.int(26, 44) / 100;
    const windows = [0.035, 0.115].flatMap((left) =>
      [0.05, 0.15].map((down) => box(SKY, x + left, top + down, x + left + 0.045, top + down + 0.06)),
    );
    return [
      box(random.pick(['#e9c9a0', '#dba98a', '#c9d3bd', '#f0e2c4', '#b9cad6']), x, top, x + 0.2, ground),
      {
        colour: '#9c5a45',
        corners: [
          [x - 0.01, top],
          [x + 0.1, top - 0.08],
          [x + 0.21, top],
        ],
      },
      ...windows,
    ];
  }).flat();

const square: Scene = (random) => ({
  ground: SKY,
  shapes: [
    disc('#ffffff', 0.1, 0.14, 0.14, 0.04),
    disc('#ffffff', 0.85, 0.09, 0.11, 0.03),
    ...houses(random, 0.68),
    box('#d8cbb2', -2, 0.66, 3, 2),
    box(WOOD[1], 0.17, 0.42, 0.185, 0.9),
    box(WOOD[1], 0.815, 0.42, 0.83, 0.9),
    ...across(0.12, 0.88, 0.095, (x, index): Shape => ({
      colour: index % 2 ? '#ffffff' : '#7a3a40',
      corners: [
        [x + 0.02, 0.34],
        [x + 0.1, 0.34],
        [x + 0.095, 0.47],
        [x, 0.47],
      ],
    })),
    ...person(random, 0.36, 0.76, 0.17),
    ...person(random, 0.64, 0.76, 0.17),
    box(WOOD[0], 0.15, 0.78, 0.85, 0.95),
    box(WOOD[2], 0.13, 0.76, 0.87, 0.79),
    ...person(random, -0.08, 0.86, 0.2, true),
    ...person(random, 1.06, 0.88, 0.2, true),
  ],
});

const team: Scene = (random) => ({
  ground: random.pick(['#dfe5ee', '#e7e0d0', '#d9e4dc']),
  shapes: [
    box('#ffffff', -0.2, 0.1, 0.18, 0.42),
    disc('#c69848', -0.01, 0.26, 0.07),
    ...arch(0.92, 0.24, 0.14, 0.55),
    ...across(-0.02, 1.02, 0.26, (x) => person(random, x + 0.12, 0.74, 0.25)).flat(),
    ...across(0, 1, 0.333, (x) => person(random, x + 0.16, 0.93, 0.28)).flat(),
  ],
});

const talk: Scene = (random) => ({
  ground: '#394563',
  shapes: [
    box('#f6f5f2', 0.08, 0.1, 0.92, 0.56),
    box('#c69848', 0.16, 0.18, 0.5, 0.21),
    ...across(0, 3, 1, (line) => box('#c9ced8', 0.16, 0.27 + line * 0.07, 0.46 - line * 0.05, 0.29 + line * 0.07)),
    ...across(0, 4, 1, (bar) =>
      box(COVERS[bar]!, 0.57 + bar * 0.075, 0.46 - random.int(8, 26) / 100, 0.62 + bar * 0.075, 0.48),
    ),
    ...person(random, 1.1, 0.6, 0.2),
    box('#232d4a', -2, 0.72, 3, 2),
    ...across(-0.3, 1.3, 0.23, (x) => person(random, x + 0.1, 0.8, 0.17, true)).flat(),
    ...across(-0.3, 1.4, 0.28, (x) => person(random, x, 0.98, 0.22, true)).flat(),
  ],
});

const certificate: Scene = (random) => {
  const tone = random.pick(COVERS);
  return {
    ground: tone,
    shapes: [
      disc('#00000018', 0.5, 0.95, 0.7, 0.08),
      box('#fbf8f0', -0.12, 0.1, 1.12, 0.9),
      box('#c69848', -0.08, 0.14, 1.08, 0.15),
      box('#c69848', -0.08, 0.85, 1.08, 0.86),
      box(tone, 0.2, 0.25, 0.8, 0.29),
      ...across(0, 4, 1, (line) =>
        box('#c9ced8', 0.08 + line * 0.03, 0.38 + line * 0.07, 0.92 - line * 0.03, 0.395 + line * 0.07),
      ),
      {
        colour: '#7a3a40',
        corners: [
          [0.82, 0.74],
          [0.87, 0.96],
          [0.9, 0.92],
          [0.94, 0.96],
          [0.92, 0.74],
        ],
      },
      disc('#c69848', 0.88, 0.72, 0.075),
      disc('#e0bd78', 0.88, 0.72, 0.05),
      {
        colour: '#1c2540',
        line: [
          [0.1, 0.76],
          [0.15, 0.7],
          [0.17, 0.77],
          [0.22, 0.71],
          [0.25, 0.76],
          [0.36, 0.73],
        ],
        width: 0.008,
      },
    ],
  };
};

const harbour: Scene = (random) => ({
  ground: '#f3dcc0',
  shapes: [
    disc('#f7efe0', 0.75, 0.3, 0.12),
    {
      colour: '#a9bccb',
      corners: [
        [-2, 0.52],
        [0, 0.34],
        [0.35, 0.48],
        [0.9, 0.36],
        [1.5, 0.5],
        [3, 0.44],
        [3, 1],
        [-2, 1],
      ],
    },
    ...houses(random, 0.62),
    box('#5d8196', -2, 0.62, 3, 2),
    ...across(-0.3, 1.3, 0.17, (x, index) =>
      box('#7d9cad', x, 0.68 + (index % 3) * 0.09, x + 0.1, 0.688 + (index % 3) * 0.09),
    ),
    ...[0.2, 0.78].flatMap((x): Shape[] => [
      {
        colour: random.pick(COVERS),
        corners: [
          [x - 0.13, 0.78],
          [x + 0.13, 0.78],
          [x + 0.09, 0.86],
          [x - 0.09, 0.86],
        ],
      },
      box(WOOD[2], x - 0.006, 0.48, x + 0.006, 0.78),
      {
        colour: '#ffffff',
        corners: [
          [x + 0.015, 0.5],
          [x + 0.11, 0.75],
          [x + 0.015, 0.75],
        ],
      },
    ]),
  ],
});

const SCENES: Record<string, Scene> = { reading, desk, square, team, talk, certificate, harbour };

/** A picture such as people put into their posts; the file's name says what it shows. */
export const postPicture = (random: Random, file: string): Picture =>
  (SCENES[file.replace(/\W.*/, '')] ?? desk)(random);
