/** A package's styles, imported as text by the page that needs them. */
declare module '*.css' {
  const text: string;
  export default text;
}
