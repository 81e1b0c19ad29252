import { PLATFORM_DOMAIN } from '@/core/app';

/** Pages of the platform that belong to no tenant. A native sign-in tab has done its work at the first. */
export const LOGGED_IN_PAGE = `https://static.${PLATFORM_DOMAIN}/sso/logged-in.html`;
export const PASSKEY_HELP = `https://support.${PLATFORM_DOMAIN}/passkeys`;
export const SIGNIN_HELP = `https://support.${PLATFORM_DOMAIN}/sign-in`;
