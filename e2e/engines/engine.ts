import type { ChildProcess, SpawnOptions } from 'node:child_process';

/** Commands of the WebDriver standard that the journeys need. */
export type Command =
  'Navigate' | 'ExecuteScript' | 'SwitchToFrame' | 'ElementClick' | 'ElementSendKeys' | 'TakeScreenshot';

/** Sends a command to the browser and gives its answer. One at a time. */
export type Send = (command: Command, parameters: object) => Promise<unknown>;

export interface Engine {
  name: string;
  /** What must be installed. */
  programs: string[];
  /** Opens a window of 1280 by 900 pixels. What `start` has started is ended after the test, and `folder` removed. */
  open(
    start: (program: string, args: string[], options?: SpawnOptions) => ChildProcess,
    folder: string,
  ): Promise<Send>;
}
