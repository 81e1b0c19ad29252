/* Only scripts of tenants use these. */
import { parseInert } from './dom';
import { sanitize } from './html';

/** Attribute values of titled widgets are edited as markup; they leave here as plain text. */
export function sanitizeWidgetTitleAttributes(html: string): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll('[widget-title]')) {
    for (const attribute of element.attributes) {
      if (attribute.value.includes('<')) attribute.value = sanitize(attribute.value, 'flat');
    }
  }
  return body.innerHTML;
}

export function validateTag(name: string): boolean {
  return /^[a-z0-9:_-]*$/.test(name);
}
