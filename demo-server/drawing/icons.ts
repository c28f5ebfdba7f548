import { png } from './png.ts';
import { box, type Point, type Shape } from './shapes.ts';

const PAPER = '#ffffff';
const LEVELS = ['#2c6e4f', '#2f5d86', '#c69848', '#b3382c'];

const icon = (shapes: Shape[]) => png({ ground: PAPER, shapes }, 48).toString('base64');

/** Four bars, of which a priority fills one more than the one below it. */
export const priorityIcon = (level: number) =>
  icon(
    LEVELS.map((_, bar) =>
      box(bar <= level ? LEVELS[level]! : '#d9dce5', 0.06 + bar * 0.24, 0.7 - bar * 0.2, 0.22 + bar * 0.24, 0.92),
    ),
  );

/** A sign of one stroke on a disc. */
export const signIcon = (colour: string, line: Point[]) =>
  icon([
    { colour, ellipse: [0.5, 0.5, 0.48, 0.48] },
    { colour: PAPER, line, width: 0.1 },
  ]);
