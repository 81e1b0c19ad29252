import { App } from '../app';
import { escapeRegExp } from './common';

/** Ranges of a character class, the hyphen last. Browsers copy the letters of many languages as they are. */
const WORD = 'a-zÀ-ÖØ-öø-ɏ0-9';
const INNER = `${WORD}+&@#/%=~_|$?!:,.-`;
const BODY = `;${INNER}`;
const END = `${WORD}+&@#/%=~_|$;`;
const WEB_ADDRESS =
  '(?:(?:https?|ftp|file)://|www\\d*\\.|ftp\\.)' +
  `(?:\\([${INNER}]*\\)|[${BODY}])*(?:\\([${BODY}]*\\)|[${END}])`;

const LOCAL_PART = "[a-z0-9!#$%&'*+/=?^_`{|}~-]";
/**
 * Begins only where a word does, and has no more words than an address may have: a long text without blanks would
 * otherwise be searched anew from each of its letters or dots.
 */
const EMAIL_ADDRESS = `(?<!${LOCAL_PART})${LOCAL_PART}+(?:\\.${LOCAL_PART}+){0,32}@(?:[a-z0-9-]+\\.)+[a-z0-9]{2,24}`;

const LEADING_PROTOCOL = '^[A-Za-z]{0,10}:?//';
/** Two or more words with any one character between them. */
const SITE_PATH =
  '^/(?:[\\w-]{3,}|[\\w-]+(?:[^\\w\\-\\n\\r\\u2028\\u2029][\\w-]+)+)(?:/[\\w\\- ./?%&=])?\\S$';
const MAIL_LINK = 'mailto:[\\w.-]+@(?:[\\w-]+\\.)+[\\w-]{2,4}';

/** How links are recognised. Patterns with the global flag keep a position: use them with `match` and `replace`. */
export const linkPatterns = {
  /** The schemes under which the device opens this app. */
  get APP_URL_SCHEME(): RegExp {
    return new RegExp(`^(?:zedozidaroraza|corvantel|corvantel-${escapeRegExp(App.appId)})://`);
  },
  URL_OR_EMAIL_PATTERN: new RegExp(`${WEB_ADDRESS}|${EMAIL_ADDRESS}`, 'gim'),
  PROTOCOL_PATTERN: /[A-Za-z]{3,9}:\/\//,
  LEADING_PROTOCOL_PATTERN: new RegExp(LEADING_PROTOCOL),
  IMAGE_THUMBNAIL_PATTERN: /\.(?:png|jpe?g|bmp|gif)$|^https?:\/\/i\.vimeocdn\.com\//i,
  TABLE_PATTERN: /<table[^>]*>[\s\S]*?<\/table\s*>/gi,
  CLASS_NAME_FILTER: /[^_a-zA-Z0-9-]+/gm,
  /** What link fields accept. */
  LINK_PATTERN: new RegExp(`${LEADING_PROTOCOL}|${SITE_PATH}|${MAIL_LINK}`),
};

/** Found in a text that holds an e-mail address. */
export const emailValidation = /.+@[a-zA-Z0-9äöüÄÖÜß.-]+\.[a-zA-Z]{2,}/;
