// Project checks that no tool brings.
import { checkIcons } from './check-icons.ts';

const faults = [...checkIcons()];
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
