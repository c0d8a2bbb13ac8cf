import { pluginAdapter } from './bridge/plugin-adapter';

interface Crashlytics {
  recordException(report: { message: string; stacktrace: StackFrame[] }): Promise<void>;
  sendUnsentReports(): Promise<void>;
}

interface StackFrame {
  functionName?: string;
  fileName: string;
  lineNumber: number;
  columnNumber: number;
}

const crashlytics = pluginAdapter<Crashlytics>('FirebaseCrashlytics', {
  recordException: async () => {},
  sendUnsentReports: async () => {},
});

/** Reports a failure that the app survived. */
export async function recordExceptionWithStacktrace(failure: unknown): Promise<void> {
  try {
    const stacktrace = framesOf((failure as Partial<Error> | null)?.stack ?? '');
    await crashlytics.recordException({ message: 'Non-fatal ZM Exception', stacktrace });
    await crashlytics.sendUnsentReports();
  } catch (problem) {
    console.debug('failed to log errors to crashlytics ', problem);
  }
}

/** Reads "at name (file:1:2)" of Android's web view and "name@file:1:2" of the iPhone's. */
export function framesOf(stack: string): StackFrame[] {
  const frames = stack.matchAll(/^\s*(?:at (?:(.+?) \()?|(.*?)@)(\S+?):(\d+):(\d+)\)?$/gm);
  return [...frames].map(([, android, iPhone, fileName, line, column]) => ({
    functionName: android || iPhone || undefined,
    fileName,
    lineNumber: Number(line),
    columnNumber: Number(column),
  }));
}
