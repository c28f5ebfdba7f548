/** Any value in letters: a text as it is, the rest as JSON writes it. */
export const textOf = (value: unknown): string => (typeof value === 'string' ? value : JSON.stringify(value));
