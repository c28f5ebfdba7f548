/** Whoever begins to type a server's address need not type its scheme. */
export const withScheme = (text: string): string => (text.length === 1 ? `https://${text}` : text);
