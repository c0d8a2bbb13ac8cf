import { bowls } from './sections/bowls.ts';
import { breakfast } from './sections/breakfast.ts';
import { burgers } from './sections/burgers.ts';
import { coffeeAndTea } from './sections/coffee-and-tea.ts';
import { cutlery } from './sections/cutlery.ts';
import { kidsAndFamily } from './sections/kids-and-family.ts';
import { sandwiches } from './sections/sandwiches.ts';
import type { Section } from './sections/section.ts';
import { signatureDrinks } from './sections/signature-drinks.ts';
import { soupsAndSides } from './sections/soups-and-sides.ts';
import { sweets } from './sections/sweets.ts';

/** The menu, in the order in which it is shown. */
export const sections: Section[] = [
  signatureDrinks,
  bowls,
  breakfast,
  sandwiches,
  burgers,
  soupsAndSides,
  sweets,
  coffeeAndTea,
  kidsAndFamily,
  cutlery,
];
