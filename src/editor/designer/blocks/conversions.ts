/*
 * Registers, on loading, how the settings of each block turn from the stored config into editor
 * attributes (`read`) and back (`write`). Importing it is enough; it exports nothing.
 */
import { type ContainerSettings, registerContainer } from '../document/convert';
import './inline/stored';

/** Takes over the settings that have a value. */
const pick =
  (...names: string[]) =>
  (from: Record<string, unknown>) =>
    Object.fromEntries(names.filter((name) => from[name]).map((name) => [name, from[name]]));

/**
 * `pick` drops every falsy value, so a heading whose `textAlignment` is null or empty is written
 * with no config at all rather than with an empty object.
 */
const optional = (...names: string[]): ContainerSettings => ({
  read: pick(...names),
  write(attributes) {
    const config = pick(...names)(attributes);
    return Object.keys(config).length > 0 ? config : undefined;
  },
});

const buttonSettings = pick('url', 'label', 'layout', 'position');

/** Blocks that are one node of the same name, with what they hold inside. */
const CONTAINERS: Record<string, ContainerSettings> = {
  paragraph: {},
  attachments: { isKept: ({ children }) => children !== undefined },
  bigHeading: optional('textAlignment'),
  mediumHeading: optional('textAlignment'),
  smallHeading: optional('textAlignment'),
  blockQuote: {},
  unorderedList: {},
  orderedList: {},
  listItem: {},
  divider: {},
  infobox: {
    read: ({ variant }) => ({ variant }),
    write: ({ variant }) => ({ variant }),
  },
  button: { read: buttonSettings, write: buttonSettings },
  mention: {
    // The stored `value` is called `name` in the editor. A missing field becomes null, which
    // `write` then stores as null.
    read: ({ value = null, externalId = null }) => ({ name: value, externalId }),
    write: ({ name, externalId }) => ({ value: name, externalId }),
  },
  section: optional('backgroundColor'),
  sectionRow: {},
  sectionColumn: {
    // A column stored without a width is read as '1', and that width is written out from then on.
    read: ({ width = '1' }) => ({ width }),
    write: ({ width }) => ({ width }),
  },
  widget: {
    // Name and version travel as one attribute, `definition`, and are taken apart again by
    // `write`.
    read: ({ name, version, properties = null }) => ({ definition: { name, version }, properties }),
    write({ definition, properties }) {
      const { name, version } = (definition ?? {}) as Record<string, unknown>;
      // Without a name there is no config, and `isKept` is false for such a widget. Empty
      // `properties` are left out, not stored as null.
      return name === undefined ? undefined : { name, version, ...(properties ? { properties } : {}) };
    },
    isKept: ({ config }) => config !== undefined,
  },
};

for (const [type, settings] of Object.entries(CONTAINERS)) registerContainer(type, settings);
