/** The address of a font or other file beside the client's scripts, also for documents with another address. */
export const scriptFile = (name: string): string =>
  new URL(`${import.meta.env.BASE_URL}js/${name}`, document.baseURI).href;
