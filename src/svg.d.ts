/** The build hands over the text of the drawing. */
declare module '*.svg' {
  const svg: string;
  export default svg;
}
