import { reach } from '@/core/registry';
import { fillPath } from '../../path';
import { type ApiResult, call, JSON_BODY, rejected } from '../call';

export type Id = string | number;

/** `{branchId}` is the session's branch, and `{me}` may be left open for the signed-in user. */
type Ids<Route extends string> = Route extends `${string}{${infer Name}}${infer Rest}`
  ? [...(Name extends 'branchId' ? [] : Name extends 'me' ? [id?: Id | null] : [id: Id]), ...Ids<Rest>]
  : [];

/** `params` travel as the query of a GET and as a form otherwise. */
interface Content {
  nothing: [];
  params: [params?: object | null];
  json: [data: object];
}

/**
 * The operation of one endpoint. It takes the ids of the path and then what is sent; `after` hears of a success
 * before the caller does.
 */
export function send<Route extends string, Sends extends keyof Content = 'nothing'>(
  route: Route,
  sends?: Sends,
  after?: (reply: never) => void,
) {
  type Operation = <Reply = unknown>(...values: [...Ids<Route>, ...Content[Sends]]) => ApiResult<Reply>;
  const [type, template = ''] = route.split(' ');
  const marks = [...template.matchAll(/\{(\w+)\}/g)].map(([, name]) => name);
  const operation = (...values: unknown[]) => {
    const ids = marks.map((mark) => {
      if (mark === 'branchId') return reach('we.authMgr').getBranch()?.id ?? '';
      return (values.shift() ?? (mark === 'me' ? 'me' : '')) as Id;
    });
    // Older scripts may pass more than the operation takes.
    const data = sends === 'json' || sends === 'params' ? (values.shift() as object | undefined) : undefined;
    const options = sends === 'json' ? { type, contentType: JSON_BODY } : { type };
    const path = pathOf(template, ids);
    if (!path) return rejected({ type: 'req-blocked' });
    const result = call(path, data, options);
    return after ? result.done((reply) => void (reply && after(reply as never))) : result;
  };
  return operation as Operation;
}

/** Callers look for failures in the result. */
function pathOf(template: string, ids: Id[]): string | null {
  try {
    return fillPath(template, ids);
  } catch {
    return null;
  }
}
