/** What the keyboard goes to. Pictures beside a name lead where the name does, fields for files stand behind a button. */
export const CONTROLS = 'a[href]:not([aria-hidden="true"]), button, input:not([type="file"]), [tabindex="0"]';
