/*
 * Spreads what `actionProperties` makes of `onAction` onto a styled span and the remaining
 * attributes after it, so an attribute that the caller passes under the same name replaces the one
 * from there.
 */
import type { HTMLAttributes, SyntheticEvent } from 'react';
import styled from 'styled-components';
import { actionProperties } from '../keyboard';

interface LinkButtonComponentProps extends HTMLAttributes<HTMLSpanElement> {
  text: string;
  onAction: (event: SyntheticEvent) => void;
}

/** A text that looks like a link and acts as a button. */
export function LinkButtonComponent({ text, onAction, ...attributes }: LinkButtonComponentProps) {
  return (
    <LinkText {...actionProperties(onAction)} {...attributes}>
      {text}
    </LinkText>
  );
}

const LinkText = styled.span`
  color: var(--app-primary-strong);
  font-size: inherit;
  cursor: pointer;

  &:hover {
    text-decoration: underline;
  }
`;
