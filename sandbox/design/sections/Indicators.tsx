/*
 * Shows the small status elements of the design system: badges, pills, avatars, spinners and plain
 * growls. It keeps no state and reacts to nothing; each row maps a fixed list of variants or sizes
 * to one element each. A new variant has to be added to its list by hand to appear here.
 */
import {
  Avatar,
  Badge,
  CheckIcon,
  LoadingSpinner,
  Pill,
  PlainGrowl,
  ProgressSpinner,
  StyleChip,
} from '@/design/system';
import { Row } from '../Row';

/**
 * The drawing is carried in the address itself, so no request is needed for it. The encoding
 * matters: a bare “#”, as in the fill colours, would start the fragment of the URL and cut the
 * picture off.
 */
const PORTRAIT = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path fill="#8bc0b9" d="M0 0h8v8H0z"/><circle cx="4" cy="3" r="1.6" fill="#fff"/><circle cx="4" cy="8" r="3" fill="#fff"/></svg>',
)}`;

/**
 * Some values are picked for their edge cases. The badge at the top right gets 0 while the other
 * corners get 7, and one badge has only a description and no value. The avatars come with a
 * picture, with initials, with neither, and with both.
 */
export function Indicators() {
  // “as const” keeps the literal types, so that a misspelt variant or size fails to compile
  // instead of widening to string. Sizes differ in form between components: '48' for Avatar, 48
  // for ProgressSpinner, '40px' for LoadingSpinner. The two avatar lists may reuse the same keys
  // because keys need to be unique only within one array.
  return (
    <>
      <Row title="Badge">
        {(['primary', 'secondary', 'critical', 'gamification'] as const).map((variant) => (
          <Badge key={variant} variant={variant} value={variant === 'primary' ? 3 : 12} />
        ))}
        <Badge variant="critical" value={12} truncate />
        <Badge variant="primary" a11yDescription="New" />
        {(['topLeft', 'topRight', 'bottomLeft', 'bottomRight'] as const).map((position) => (
          <div key={position} style={{ position: 'relative', width: 48, height: 32, background: '#f3f3f4' }}>
            <Badge variant="critical" value={position === 'topRight' ? 0 : 7} position={position} />
          </div>
        ))}
        <span>
          Inbox <Badge variant="primary" value={4} position="inline" />
        </span>
      </Row>
      <Row title="Pill, StyleChip">
        <div className="ds-pill-group">
          {(['blue', 'green', 'grey', 'red', 'yellow'] as const).map((variant) => (
            <Pill key={variant} variant={variant}>
              <CheckIcon />
              {variant}
            </Pill>
          ))}
        </div>
        <Pill variant="grey">Draft</Pill>
        <StyleChip value="Heading 2" />
      </Row>
      <Row title="Avatar">
        {(['16', '24', '32', '40', '48'] as const).map((size) => (
          <Avatar key={size} size={size} src={PORTRAIT} alt="Ada Lind" />
        ))}
        {(['purple', 'cyan', 'pink', 'teal'] as const).map((color) => (
          <Avatar key={color} color={color} size="48" alt="Ada Lind">
            AL
          </Avatar>
        ))}
        {(['16', '24', '32', '40', '48'] as const).map((size) => (
          <Avatar key={size} size={size} alt="Nobody" />
        ))}
        <Avatar src="/sandbox/design/missing.png" alt="Ada Lind">
          AL
        </Avatar>
      </Row>
      <Row title="LoadingSpinner, ProgressSpinner">
        {(['64px', '40px', '24px', '12px'] as const).map((sizing) => (
          <LoadingSpinner key={sizing} sizing={sizing} a11yDescription="Loading" />
        ))}
        {([64, 48, 24, 12] as const).map((size) => (
          <ProgressSpinner key={size} size={size} progress={65} aria-label="Upload" />
        ))}
        <ProgressSpinner progress={0} aria-label="Upload" />
      </Row>
      <Row title="PlainGrowl">
        {(['success', 'info', 'critical'] as const).map((variant) => (
          <PlainGrowl key={variant} variant={variant}>
            Your changes are saved.
          </PlainGrowl>
        ))}
      </Row>
    </>
  );
}
