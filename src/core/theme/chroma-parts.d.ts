// The parts of the colour library come without types; `chroma.ts` gives them the library's own.
declare module 'chroma-js/light' {
  const chroma: object;
  export default chroma;
}
declare module 'chroma-js/src/*' {
  const part: object;
  export default part;
}
