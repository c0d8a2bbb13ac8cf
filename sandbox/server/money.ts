/** An amount in dollars, to the cent. */
export const cents = (dollars: number) => Math.round((dollars + Number.EPSILON) * 100) / 100;

export const sum = (amounts: number[]) => cents(amounts.reduce((total, amount) => total + amount, 0));
