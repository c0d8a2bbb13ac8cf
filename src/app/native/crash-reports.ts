import { nativePlugin } from './native-plugin';

interface Crashlytics {
  recordException(report: { message: string; stacktrace: StackFrame[] }): Promise<void>;
  sendUnsentReports(): Promise<void>;
}

export interface StackFrame {
  functionName?: string;
  fileName: string;
  lineNumber: number;
  columnNumber: number;
}

/** Reports a failure that the app survived. In a browser nobody collects such reports. */
export async function recordExceptionWithStacktrace(failure: unknown): Promise<void> {
  const reporter = nativePlugin<Crashlytics>('FirebaseCrashlytics');
  if (!reporter) return;
  try {
    const stacktrace = framesOf((failure as Partial<Error> | null)?.stack ?? '');
    await reporter.recordException({ message: 'Non-fatal ZM Exception', stacktrace });
    await reporter.sendUnsentReports();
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
