/*
 * Shows components that frame content or stand in for it: banners, cards with dividers and empty
 * states. The examples are fixed and keep no state of their own.
 */
import { Banner, Card, Divider, EmptyState, FolderIcon, SearchIcon } from '@/design/system';
import { Row } from '../Row';

/**
 * Both sizes run through this list, which makes 2 × 4 = 8 banners; a further entry adds one to
 * each row. `as const` keeps the names as literal types instead of plain strings.
 */
const VARIANTS = ['info', 'success', 'warning', 'critical'] as const;

export function Containers() {
  return (
    <>
      {(['sm', 'md'] as const).map((size) => (
        <Row key={size} title={`Banner, ${size}`}>
          {VARIANTS.map((variant) => (
            <Banner key={variant} variant={variant} size={size} style={{ flex: '1 0 300px' }}>
              The page goes live on Monday at nine.
              <Banner.CloseButton aria-label="Close" />
            </Banner>
          ))}
        </Row>
      ))}
      <Row title="Banner, bleed">
        <Banner size="md" layout="bleed" style={{ width: '100%' }}>
          From edge to edge.
        </Banner>
      </Row>
      <Row title="Card, Divider">
        <Card style={{ width: 300, padding: 16 }}>
          Above
          <Divider padding={16} fullWidth />
          Below
        </Card>
        <Card style={{ display: 'flex', alignItems: 'center', padding: 16 }}>
          Left
          <Divider dividerPosition="vertical" padding={16} fullWidth />
          Right
        </Card>
      </Row>
      <Row title="EmptyState">
        <EmptyState icon={<SearchIcon />} title="Nothing found" body="Try another word or fewer filters." />
        <EmptyState icon={<FolderIcon />} iconSize="96px" title="No files yet" />
      </Row>
    </>
  );
}
