/** What the keyboard can go to. Fields for files stand hidden behind a button. */
export const CONTROLS = 'a[href], button, input:not([type="file"]), [tabindex="0"]';
