/** The failures of the session check at start that a page explains. */
export const RequestErrors = {
  ServerDown: 'req-abort-server-down',
  BadConnection: 'req-abort-bad-connection',
  CfMitigated: 'req-abort-cf-challenged',
} as const;

export type RequestError = (typeof RequestErrors)[keyof typeof RequestErrors];
