import { colorPalette, componentVariables } from './tokens';

const root = (declarations: string[][]) =>
  `:root{${declarations.map(([name, value]) => `--kx-${name}:${value}`).join(';')}}`;

const kebab = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** The palette as root variables: `--kx-color-grey-600`. */
export const colorTokenStyles = root(
  Object.entries(colorPalette).flatMap(([hue, value]) =>
    typeof value === 'string'
      ? [[`color-${hue}`, value]]
      : Object.entries(value).map(([step, colour]) => [`color-${kebab(hue)}-${step}`, colour]),
  ),
);

/** Fixed component colours. Those of the brand stay undeclared, so that their readers follow the tenant. */
export const semanticTokenStyles = root(
  Object.values(componentVariables).flatMap(([variable, colour]) => {
    const [, hue, step] = /^(red|white)(\d*)$/.exec(colour) ?? [];
    return hue ? [[variable, `var(--kx-color-${step ? `${hue}-${step}` : hue})`]] : [];
  }),
);
