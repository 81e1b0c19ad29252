/** With sound, unless the browser wants the viewer to ask for it. Call it while the press of a button lasts. */
export async function startFilm(film: HTMLVideoElement | null): Promise<void> {
  try {
    await film?.play();
  } catch (error) {
    if (!film || (error as DOMException).name !== 'NotAllowedError') return;
    film.muted = true;
    await film.play().catch(() => {});
  }
}
