import { z } from 'zod';
import { ABSENCE_TYPE_ICONS, type AbsenceTypeIcon } from './absenceTypeIcons';
import { parseStoredJson } from './parseStoredJson';

const icons = Object.keys(ABSENCE_TYPE_ICONS) as AbsenceTypeIcon[];

const policyMapping = z.object({
  icon: z.enum(icons),
  /** Shown in place of the outside system's own word. */
  label: z.string(),
  description: z.string(),
  /** From 1 upwards, without gaps. */
  position: z.number(),
});

export type PolicyMapping = z.infer<typeof policyMapping>;

/** By the words of the outside system for its kinds of absence. */
export type PolicyMappings = Record<string, PolicyMapping>;

export const parsePolicyMappings = (text: unknown): PolicyMappings =>
  parseStoredJson(text, z.record(z.string(), policyMapping)) ?? {};

const repairedMapping = policyMapping.extend({ icon: policyMapping.shape.icon.catch('defaultIcon') });

/** For who edits them: the next change would delete all, because of one icon that is not known. */
export const repairPolicyMappings = (text: unknown): PolicyMappings =>
  parseStoredJson(text, z.record(z.string(), repairedMapping)) ?? {};

export const sortedMappings = (mappings: PolicyMappings) =>
  Object.entries(mappings).sort(([, a], [, b]) => a.position - b.position);

/** The mapping and its neighbour change places. */
export function moveMapping(mappings: PolicyMappings, value: string, steps: 1 | -1): PolicyMappings {
  const moved = mappings[value];
  if (!moved) return mappings;
  const target = moved.position + steps;
  const neighbour = Object.entries(mappings).find(([, { position }]) => position === target);
  if (!neighbour) return mappings;
  const [other, mapping] = neighbour;
  return {
    ...mappings,
    [value]: { ...moved, position: target },
    [other]: { ...mapping, position: moved.position },
  };
}

export function removeMapping(mappings: PolicyMappings, value: string): PolicyMappings {
  const { [value]: removed, ...others } = mappings;
  if (!removed) return mappings;
  const close = (mapping: PolicyMapping) =>
    mapping.position > removed.position ? { ...mapping, position: mapping.position - 1 } : mapping;
  return Object.fromEntries(Object.entries(others).map(([other, mapping]) => [other, close(mapping)]));
}

/** A new mapping comes last, a changed one keeps its place. */
export function putMapping(
  mappings: PolicyMappings,
  value: string,
  mapping: Omit<PolicyMapping, 'position'>,
): PolicyMappings {
  const known = Object.hasOwn(mappings, value) ? mappings[value] : undefined;
  const position = known?.position ?? Object.keys(mappings).length + 1;
  return { ...mappings, [value]: { ...mapping, position } };
}
