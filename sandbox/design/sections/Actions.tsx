/*
 * Shows the buttons in their states. Two components with a text run through the same row of
 * examples, and those with only an icon share the last row.
 */
import {
  Button,
  EditIcon,
  GhostButton,
  HelpButton,
  IconButton,
  IconGhostButton,
  PlusIcon,
} from '@/design/system';
import { Row } from '../Row';

const VARIANTS = ['primary', 'secondary', 'critical'] as const;

/**
 * Keys need to differ only within one array, so the three lists of variants in a row can repeat
 * them. The icon buttons are flattened into a single array, which is why their keys contain the
 * component's name as well.
 */
export function Actions() {
  return (
    <>
      {[Button, GhostButton].map((Shape) => (
        <Row key={Shape.displayName} title={Shape.displayName}>
          {VARIANTS.map((variant) => (
            <Shape key={variant} variant={variant}>
              Save changes
            </Shape>
          ))}
          {VARIANTS.map((variant) => (
            <Shape key={variant} variant={variant} icon={<PlusIcon />}>
              Add
            </Shape>
          ))}
          <Shape icon={<PlusIcon />} iconPosition="trailing">
            Trailing
          </Shape>
          {VARIANTS.map((variant) => (
            <Shape key={variant} variant={variant} disabled>
              Disabled
            </Shape>
          ))}
        </Row>
      ))}
      <Row title="IconButton, IconGhostButton, HelpButton">
        {[IconButton, IconGhostButton].flatMap((Shape) =>
          VARIANTS.map((variant) => (
            <Shape key={Shape.displayName + variant} variant={variant} icon={<EditIcon />} title="Edit" />
          )),
        )}
        <IconButton icon={<EditIcon />} title="Edit" disabled />
        <HelpButton title="What is this?" />
      </Row>
    </>
  );
}
