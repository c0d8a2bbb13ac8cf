// Project checks that no tool brings.
import { checkIcons } from './check-icons.ts';
import { checkPlugins } from './check-plugins.ts';
import { checkStyles } from './check-styles.ts';
import { checkTexts } from './check-texts.ts';
import { checkUnused } from './check-unused.ts';

/**
 * Every check runs before the first fault is printed, so one that throws hides the faults of the
 * others.
 */
const faults = [...checkIcons(), ...checkPlugins(), ...checkStyles(), ...checkTexts(), ...checkUnused()];
for (const fault of faults) console.error(fault);
// Unlike process.exit(), this lets Node finish writing the faults before it ends.
process.exitCode = faults.length ? 1 : 0;
