// Project checks that no tool brings.
import { checkIcons } from './check-icons.ts';
import { checkTexts } from './check-texts.ts';

const faults = [...checkIcons(), ...checkTexts()];
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
