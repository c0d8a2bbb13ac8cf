export interface Deal {
  redeemable_id: number;
  name: string;
  description: string;
  picture?: string;
  /** What it costs in points; absent: it can't be bought. */
  points?: number;
  /** Which products it is good for, and how much it takes off one of them; absent: all of its price. */
  of: RegExp;
  off?: number;
}

export const deals: Deal[] = [
  {
    redeemable_id: 401,
    name: 'Free Soft Serve',
    description: 'One soft serve in a cone or a cup, on us.\nAny flavor, one topping included.',
    picture: 'soft-serve',
    points: 1200,
    of: /soft serve/i,
  },
  {
    redeemable_id: 402,
    name: '$3 Off Any Bowl',
    description: 'Three dollars off a bowl of your choice.',
    picture: 'salad',
    points: 1400,
    of: /bowl/i,
    off: 3,
  },
  {
    redeemable_id: 403,
    name: 'Birthday Cupcake',
    description: 'Happy birthday! A cupcake with sprinkles is waiting for you.',
    picture: 'cupcake',
    of: /cupcake/i,
  },
  {
    redeemable_id: 404,
    name: '$5 Off Your Order',
    description: 'Five dollars off whatever you like.',
    picture: 'milk-tea',
    points: 2400,
    of: /./,
    off: 5,
  },
  {
    redeemable_id: 405,
    name: 'Free Fries with Your Next Online Order',
    description: 'Sea salt fries for ordering ahead. Apply them in your bag.',
    picture: 'fries',
    of: /fries/i,
  },
  {
    redeemable_id: 406,
    name: 'Welcome Offer',
    description: 'Two dollars off, to thank you for joining Orbello.',
    of: /./,
    off: 2,
  },
];
