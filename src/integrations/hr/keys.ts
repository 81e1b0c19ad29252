/** The beginnings of the query keys of connected HR and ticketing systems. One of them reaches all below it. */
export const mergeDevQueryKeys = {
  base: ['merge-dev'] as const,
  /** The data of one linked account, such as its payslips. */
  resource: (accountId: string, name: string) => ['merge-dev', accountId, name] as const,
};

/** What people earn and why they are away stays in the page: no copy of the cache on the device may hold it. */
export const PERSONAL = { meta: { staysInPage: true } };
