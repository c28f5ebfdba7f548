/*
 * Draws a line emblem for a firm or a service on a plain ground. The name is searched for telling
 * words, and the first pattern that matches decides the motif; without a match the generator picks
 * one of those usual for the kind. A motif is a list of strokes with points between 0 and 1, and
 * each stroke becomes a shape in the colour and width common to all. The motifs are shared
 * constants, so whoever receives a picture must not change its points.
 */
import type { Random } from '../random.ts';
import { arc, mirrored, type Picture, type Point } from './shapes.ts';

/**
 * A line runs through its points in order and stays open unless it ends where it began. Points are
 * x, then y downwards: in arch the base lies at 0.76, near the bottom. They are readonly because
 * the same arrays go into every picture that uses the motif.
 */
type Lines = (readonly Point[])[];

/** Ground and line, in the app's own family of colours. */
// prettier-ignore
export const SIGNS: readonly (readonly [ground: string, line: string])[] = [
  ['#1c2540', '#e6cf9b'], ['#5c2e33', '#f1dcc6'], ['#3c554d', '#f0e6cf'], ['#e8e1d3', '#7a4f16'], ['#4a5568', '#eee7d8'], ['#c69848', '#1c2540'], ['#2f4a6b', '#e9dcc0'],
];

/**
 * Repeats the first point, so three corners become four points and the outline comes back to where
 * it began. It needs at least one point: the assertion would let undefined through for an empty
 * list.
 */
const closed = (points: readonly Point[]): Point[] => [...points, points[0]!];
/**
 * Puts the mirror image right after each line, so only the left half of a symmetrical motif is
 * written out. In scales the pan below the beam's left end at 0.25 gets its twin below the right
 * end at 0.75. Lines that end at 0.5, as in globe, meet their image there and look like one.
 */
const both = (...lines: Lines): Lines => lines.flatMap((line) => [line, mirrored(line)]);
/**
 * In the same unit as the points: about 5 pixels where a side has 100.
 */
const WIDTH = 0.052;

// prettier-ignore
const LINES = {
  arch: [[[0.18, 0.76], [0.82, 0.76]], [[0.25, 0.75], ...arc(0.5, 0.46, 0.25, 0.24, 180, 360), [0.75, 0.75]], [[0.4, 0.75], ...arc(0.5, 0.5, 0.1, 0.11, 180, 360), [0.6, 0.75]]],
  scales: [[[0.5, 0.2], [0.5, 0.78]], [[0.35, 0.78], [0.65, 0.78]], [[0.25, 0.31], [0.75, 0.31]], ...both(closed([[0.25, 0.31], [0.14, 0.57], [0.36, 0.57]]))],
  mountains: [closed([[0.16, 0.73], [0.4, 0.33], [0.53, 0.54], [0.62, 0.42], [0.84, 0.73]]), arc(0.68, 0.26, 0.018, 0.018)],
  columns: [[[0.2, 0.27], [0.8, 0.27]], [[0.26, 0.38], [0.74, 0.38]], [[0.32, 0.4], [0.32, 0.66]], [[0.5, 0.4], [0.5, 0.66]], [[0.68, 0.4], [0.68, 0.66]], [[0.26, 0.68], [0.74, 0.68]], [[0.2, 0.79], [0.8, 0.79]]],
  temple: [closed([[0.18, 0.4], [0.5, 0.2], [0.82, 0.4]]), [[0.3, 0.48], [0.3, 0.68]], [[0.5, 0.48], [0.5, 0.68]], [[0.7, 0.48], [0.7, 0.68]], [[0.2, 0.77], [0.8, 0.77]]],
  lighthouse: [closed([[0.41, 0.42], [0.59, 0.42], [0.65, 0.78], [0.35, 0.78]]), closed([[0.42, 0.29], [0.58, 0.29], [0.58, 0.41], [0.42, 0.41]]), [[0.42, 0.27], [0.5, 0.18], [0.58, 0.27]], [[0.7, 0.31], [0.84, 0.26]], [[0.7, 0.39], [0.84, 0.44]], [[0.3, 0.31], [0.16, 0.26]], [[0.3, 0.39], [0.16, 0.44]]],
  tree: [arc(0.5, 0.39, 0.22, 0.21), [[0.5, 0.4], [0.5, 0.8]], [[0.5, 0.54], [0.6, 0.44]], [[0.5, 0.47], [0.42, 0.39]], [[0.34, 0.8], [0.66, 0.8]]],
  anchor: [arc(0.5, 0.25, 0.06, 0.06), [[0.5, 0.31], [0.5, 0.8]], [[0.37, 0.41], [0.63, 0.41]], arc(0.5, 0.56, 0.28, 0.24, 0, 180), ...both([[0.16, 0.62], [0.22, 0.55], [0.29, 0.62]])],
  bridge: [[[0.14, 0.52], [0.86, 0.52]], [[0.3, 0.24], [0.3, 0.76]], [[0.7, 0.24], [0.7, 0.76]], arc(0.5, 0.26, 0.2, 0.2, 0, 180), [[0.3, 0.26], [0.14, 0.46]], [[0.7, 0.26], [0.86, 0.46]], [[0.5, 0.47], [0.5, 0.52]]],
  quill: [[[0.24, 0.8], [0.66, 0.34]], closed([[0.36, 0.66], [0.34, 0.5], [0.5, 0.28], [0.78, 0.19], [0.74, 0.46], [0.56, 0.63]]), [[0.46, 0.8], [0.76, 0.8]]],
  seal: [arc(0.5, 0.4, 0.21, 0.21), arc(0.5, 0.4, 0.09, 0.09), ...both([[0.37, 0.58], [0.32, 0.82], [0.42, 0.76], [0.48, 0.81], [0.49, 0.64]])],
  book: [...both([[0.5, 0.31], [0.4, 0.25], [0.18, 0.26], [0.18, 0.7], [0.4, 0.69], [0.5, 0.76]]), [[0.5, 0.31], [0.5, 0.76]], ...both([[0.28, 0.4], [0.39, 0.41]], [[0.28, 0.52], [0.39, 0.53]])],
  globe: [arc(0.5, 0.5, 0.29, 0.29), arc(0.5, 0.5, 0.12, 0.29), [[0.21, 0.5], [0.79, 0.5]], ...both([[0.26, 0.36], [0.5, 0.36]], [[0.26, 0.64], [0.5, 0.64]])],
  bubbles: [closed([[0.18, 0.24], [0.6, 0.24], [0.6, 0.5], [0.36, 0.5], [0.27, 0.6], [0.27, 0.5], [0.18, 0.5]]), [[0.7, 0.4], [0.82, 0.4], [0.82, 0.68], [0.74, 0.68], [0.74, 0.79], [0.64, 0.68], [0.44, 0.68], [0.44, 0.61]]],
  letter: [[[0.32, 0.78], [0.32, 0.41]], [[0.32, 0.6], ...arc(0.5, 0.59, 0.18, 0.17, 190, 360), [0.68, 0.78]], [...arc(0.42, 0.28, 0.075, 0.05, 170, 310), ...arc(0.57, 0.23, 0.075, 0.05, 130, 0)]],
  key: [arc(0.34, 0.5, 0.14, 0.14), [[0.48, 0.5], [0.84, 0.5], [0.84, 0.63]], [[0.71, 0.5], [0.71, 0.6]]],
  shield: [closed([[0.5, 0.18], [0.76, 0.28], [0.75, 0.52], [0.66, 0.69], [0.5, 0.82], [0.34, 0.69], [0.25, 0.52], [0.24, 0.28]]), [[0.38, 0.49], [0.47, 0.59], [0.63, 0.39]]],
  sun: [[[0.16, 0.66], [0.84, 0.66]], arc(0.5, 0.64, 0.18, 0.18, 180, 360), [[0.3, 0.79], [0.7, 0.79]], [[0.5, 0.35], [0.5, 0.22]], ...both([[0.29, 0.43], [0.2, 0.34]])],
  house: [[[0.16, 0.49], [0.5, 0.21], [0.84, 0.49]], [[0.26, 0.44], [0.26, 0.79], [0.74, 0.79], [0.74, 0.44]], [[0.42, 0.78], [0.42, 0.58], [0.58, 0.58], [0.58, 0.78]]],
  paper: [closed([[0.28, 0.18], [0.6, 0.18], [0.73, 0.31], [0.73, 0.82], [0.28, 0.82]]), [[0.39, 0.42], [0.62, 0.42]], [[0.39, 0.55], [0.62, 0.55]], [[0.39, 0.68], [0.51, 0.68]]],
  signature: [closed([[0.24, 0.18], [0.76, 0.18], [0.76, 0.82], [0.24, 0.82]]), [[0.36, 0.34], [0.64, 0.34]], [[0.36, 0.46], [0.64, 0.46]], [[0.35, 0.69], [0.42, 0.58], [0.46, 0.69], [0.53, 0.61], [0.57, 0.68], [0.65, 0.66]]],
  people: [arc(0.36, 0.34, 0.09, 0.09), arc(0.66, 0.38, 0.07, 0.07), [[0.18, 0.76], ...arc(0.36, 0.7, 0.17, 0.16, 190, 350), [0.54, 0.76]], [[0.62, 0.56], ...arc(0.67, 0.7, 0.14, 0.14, 270, 350), [0.82, 0.76]]],
  passport: [closed([[0.26, 0.17], [0.74, 0.17], [0.74, 0.83], [0.26, 0.83]]), arc(0.5, 0.43, 0.13, 0.13), [[0.37, 0.43], [0.63, 0.43]], [[0.4, 0.69], [0.6, 0.69]]],
  coins: [arc(0.5, 0.3, 0.22, 0.09), [[0.28, 0.3], [0.28, 0.7], ...arc(0.5, 0.7, 0.22, 0.09, 180, 0), [0.72, 0.3]], arc(0.5, 0.44, 0.22, 0.09, 180, 0), arc(0.5, 0.57, 0.22, 0.09, 180, 0)],
  bulb: [[[0.42, 0.68], [0.41, 0.6], ...arc(0.5, 0.41, 0.19, 0.19, 130, 410), [0.59, 0.6], [0.58, 0.68]], [[0.42, 0.69], [0.58, 0.69]], [[0.45, 0.79], [0.55, 0.79]]],
  leaf: [[[0.26, 0.8], [0.6, 0.42]], closed([[0.35, 0.68], [0.29, 0.5], [0.42, 0.3], [0.76, 0.22], [0.74, 0.5], [0.58, 0.68]])],
  cup: [[[0.24, 0.4], [0.66, 0.4], [0.63, 0.66], [0.55, 0.74], [0.35, 0.74], [0.27, 0.66], [0.24, 0.4]], [[0.66, 0.46], ...arc(0.69, 0.53, 0.09, 0.08, 270, 450), [0.64, 0.61]], [[0.38, 0.3], [0.4, 0.22]], [[0.52, 0.3], [0.54, 0.22]], [[0.26, 0.83], [0.66, 0.83]]],
} satisfies Record<string, Lines>;

/**
 * Taken from the keys of the table, which satisfies checks without widening them to string. A
 * motif misspelt in WORDS or USUAL is therefore a type error rather than a failure when drawing.
 */
type Emblem = keyof typeof LINES;

/** What a name makes one think of. */
// prettier-ignore
const WORDS: [RegExp, Emblem][] = [
  [/faro/i, 'lighthouse'], [/cordillera|sierra/i, 'mountains'], [/mirador|casa|arriaga/i, 'arch'], [/puerto|marítimo|shores/i, 'anchor'], [/tilos|robledal|oak/i, 'tree'], [/puente/i, 'bridge'],
  [/tinta|letra|papelería/i, 'quill'], [/\bclar[oa]\b|sereno|meridiano|\bsur\b/i, 'sun'], [/babel|idiomas|language/i, 'globe'], [/voces|palabra/i, 'bubbles'], [/inmobiliario/i, 'key'],
  [/defensa|penalistas/i, 'shield'], [/libro/i, 'book'], [/café/i, 'cup'],
  [/vivienda|arriendo|inmueble|hipoteca|compraventa/i, 'house'], [/divorcio|familia|alimentos|adopción|unión|menores|vecinos/i, 'people'], [/marca|patente|trademark/i, 'bulb'], [/visa|país|passport|laboral/i, 'passport'],
  [/impuesto|deudas|tax/i, 'coins'], [/ambiental/i, 'leaf'], [/datos|penal/i, 'shield'], [/civil|poder|firma|power|signature|testamento|wills|declaración|sworn/i, 'signature'], [/copia|certif|copy|apostill/i, 'seal'],
  [/interpret/i, 'bubbles'], [/traducción|translation|website|textos/i, 'letter'], [/compañía|company|despido|trabajo|mercantil/i, 'columns'], [/arbitraje|juicio/i, 'scales'],
];

// prettier-ignore
const USUAL = {
  law_firm: ['scales', 'arch', 'columns', 'temple', 'shield', 'scales'],
  notary_office: ['seal', 'quill', 'signature', 'temple'],
  translation_company: ['globe', 'letter', 'bubbles', 'book'],
  service: ['paper'],
} satisfies Record<string, Emblem[]>;

/**
 * The first match wins, so the order of WORDS matters: "Certified translation" gets the seal, as
 * certif stands before translation. Patterns match inside longer words too, unless \b prevents it,
 * as for sur, which "insurance" contains. They must stay without the g flag, with which test would
 * remember its position from one name to the next.
 */
const named = (name: string): Emblem | undefined => WORDS.find(([word]) => word.test(name))?.[1];

/** The sign of a firm or of what it offers, after its name or its trade. */
export function emblem(
  random: Random,
  name: string,
  kind: keyof typeof USUAL,
  [ground, colour]: (typeof SIGNS)[number],
): Picture {
  // The generator is used only when the name gives nothing away, so a matching name leaves its
  // state as it was. A motif named twice in USUAL is twice as likely: scales comes up for about
  // two in six law firms without a telling name.
  const lines: Lines = LINES[named(name) ?? random.pick<Emblem>(USUAL[kind])];
  return { ground, shapes: lines.map((line) => ({ colour, line, width: WIDTH })) };
}
