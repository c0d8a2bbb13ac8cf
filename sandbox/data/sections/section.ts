import type { Group } from '../options.ts';

export interface Dish {
  name: string;
  description: string;
  /** Nothing when the size sets the price. */
  cost?: number;
  /** Without its options, and with everything on it; null when nobody counted. */
  calories: [least: number | null, most: number];
  picture?: string;
  groups?: Group[];
  featured?: true;
  /** Offered beside a filled bag. */
  extra?: true;
  tags?: ('gluten-free' | 'togo-fave')[];
  diet?: 'vegan' | 'vegetarian' | 'gluten-free';
  /** Other words that find the dish. */
  search?: string;
  /** When it is sold: weekdays, weekends or everyday, with times as "HH:mm". */
  served?: { day: string; startTime: string; endTime: string };
  /** Ways to get the food that it would not survive. */
  notFor?: string[];
  quantity?: [least: number, most: number];
  labels?: string[];
  /** Put into the bag with it: a dish, how many of it, and its options. */
  comesWith?: [name: string, quantity: number, ...options: string[]];
  metadata?: Record<string, string>;
}

export interface Section {
  name: string;
  description: string;
  picture: string;
  metadata?: Record<string, string>;
  dishes: Dish[];
}
