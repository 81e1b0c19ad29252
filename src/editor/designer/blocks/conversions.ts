import { type ContainerSettings, registerContainer } from '../document/convert';

/** Takes over the settings that have a value. */
const optional = (...names: string[]): ContainerSettings => {
  const pick = (from: Record<string, unknown>) =>
    Object.fromEntries(names.filter((name) => from[name]).map((name) => [name, from[name]]));
  return {
    read: pick,
    write(attributes) {
      const config = pick(attributes);
      return Object.keys(config).length > 0 ? config : undefined;
    },
  };
};

/** Blocks that are one node of the same name, with what they hold inside. */
const CONTAINERS: Record<string, ContainerSettings> = {
  paragraph: {},
  bigHeading: optional('textAlignment'),
  mediumHeading: optional('textAlignment'),
  smallHeading: optional('textAlignment'),
  section: optional('backgroundColor'),
  sectionRow: {},
  sectionColumn: {
    read: ({ width = '1' }) => ({ width }),
    write: ({ width }) => ({ width }),
  },
};

for (const [type, settings] of Object.entries(CONTAINERS)) registerContainer(type, settings);
