/*
 * Turns the stack of a caught failure into frames, records them through the Crashlytics plugin and
 * then asks it to send what is waiting.
 */
import type { StackFrame } from '@capacitor-firebase/crashlytics';
import { pluginAdapter } from './bridge/plugin-adapter';

const crashlytics = pluginAdapter('FirebaseCrashlytics', {
  recordException: async () => {},
  sendUnsentReports: async () => {},
});

/** Reports a failure that the app survived. */
export async function recordExceptionWithStacktrace(failure: unknown): Promise<void> {
  try {
    // A null failure, or one without a stack, is still reported, with an empty list of frames.
    const stacktrace = parseStack((failure as Partial<Error> | null)?.stack ?? '');
    await crashlytics.recordException({ message: 'Non-fatal ZM Exception', stacktrace });
    await crashlytics.sendUnsentReports();
  } catch (problem) {
    console.debug('failed to log errors to crashlytics ', problem);
  }
}

/** Parses both formats: "at name (file:1:2)" on Android and "name@file:1:2" on iOS. */
export function parseStack(stack: string): (StackFrame & { columnNumber: number })[] {
  const frames = stack.matchAll(/^\s*(?:at (?:(.+?) \()?|(.*?)@)(\S+?):(\d+):(\d+)\)?$/gm);
  return [...frames].map(([, android, iPhone, fileName, line, column]) => ({
    functionName: android || iPhone || undefined,
    fileName,
    lineNumber: Number(line),
    columnNumber: Number(column),
  }));
}
