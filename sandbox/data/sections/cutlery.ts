/*
 * Offers free cutlery as ordinary dishes, in a section whose metadata marks it hidden.
 */
import type { Section } from './section.ts';

/**
 * Family Taco Night refers to "Cutlery Set" by name in comesWith, so rename both together.
 * Metadata holds only strings, hence 'true' in quotes.
 */
export const cutlery: Section = {
  name: 'Would You Like Cutlery?',
  description: 'Only when you need it.',
  picture: 'cutlery',
  metadata: { display: 'hidden' },
  dishes: [
    {
      name: 'Cutlery Set',
      description: 'Fork, knife and napkin, made of wood and paper.',
      cost: 0,
      calories: [null, 0],
      picture: 'cutlery',
      quantity: [1, 20],
      metadata: { 'auto-add': 'true' },
    },
    {
      name: 'Chopsticks',
      description: 'A pair of bamboo chopsticks.',
      cost: 0,
      calories: [null, 0],
      picture: 'chopsticks',
      quantity: [1, 20],
      metadata: { 'auto-add': 'true' },
    },
  ],
};
