/*
 * Turns what a plugin sends into the reply that goes back to it. Callers let a message through
 * isPluginMessage first; createReply then finds the procedure, calls it with the array at the end
 * of the message and awaits the result. The reply repeats the message's id, so that the sender can
 * match it to its question.
 */
import { App } from '@/core/app';
import { pluginUtil } from './pluginUtil';

export type PluginMessage = ['HELLO' | 'INVOCATION', id: number | string, ...rest: unknown[]];
type Reply = ['SUCCESS' | 'ERROR', id: number | string, result: unknown];

/**
 * An id has to be truthy, so 0 and an empty text are turned down. The parts after it are checked
 * in createReply.
 */
export const isPluginMessage = (data: unknown): data is PluginMessage =>
  Array.isArray(data) && (data[0] === 'HELLO' || data[0] === 'INVOCATION') && Boolean(data[1]);

/** Everything that a plugin may call, by the name that it sends. */
const procedures = new Map<unknown, (...values: never[]) => unknown>([
  ['openLink', pluginUtil.openLink],
  ['getPluginPlatformInfo', pluginUtil.getPluginPlatformInfo],
  ['getPluginLanguageInfo', pluginUtil.getPluginLanguageInfo],
  ['getPreferredContentLocale', pluginUtil.getPreferredContentLocale],
  ['getUserContentLocale', pluginUtil.getUserContentLocale],
  ['nativeShareDialog', pluginUtil.nativeShare],
]);

const greet = () => ({
  platform: pluginUtil.getPluginPlatformInfo(),
  language: pluginUtil.getPluginLanguageInfo(),
});

/** Does what a plugin asks for. Failures are replies, too. */
export async function createReply(message: PluginMessage): Promise<Reply> {
  const id = message[1];
  try {
    const procedure = findProcedure(message);
    // A greeting needs its list, too: ['HELLO', 7] ends in 7 and fails, ['HELLO', 7, []] succeeds.
    const values = message.at(-1);
    if (!Array.isArray(values)) throw new Error('The last part of a message lists the arguments.');
    return ['SUCCESS', id, await procedure(...(values as never[]))];
  } catch (error) {
    // Some procedures reject with a bare text instead of an Error, which String passes on
    // unchanged.
    return ['ERROR', id, error instanceof Error ? error.message : String(error)];
  }
}

function findProcedure(message: PluginMessage): (...values: never[]) => unknown {
  const [kind, , name] = message;
  if (kind === 'HELLO') return greet;
  // The four parts are kind, id, name and arguments.
  if (kind !== 'INVOCATION' || message.length !== 4) throw new Error('No valid message type.');
  const procedure =
    name === 'nativeFileUpload' && App.isNative ? pluginUtil.nativeFileUpload : procedures.get(name);
  // Names come from the plugin. A Map finds just its own entries, so 'toString' ends here, as does
  // 'nativeFileUpload' outside the app.
  if (!procedure) throw new Error(`Procedure not available: ${name}`);
  return procedure;
}
