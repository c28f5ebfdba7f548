/** Styles of packages, imported for their effect by the pages that need them. */
declare module '*.css';
