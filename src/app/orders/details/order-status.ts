import type { Order } from '../../core/models/order/order';

export interface OrderProgress {
  percent: number;
  /** A translation key. */
  text: string;
}

const progress: Record<string, OrderProgress> = {
  Transmitting: { percent: 0, text: 'My_Orders.transmitting' },
  Scheduled: { percent: 25, text: 'Common.Labels.Scheduled' },
  'In Progress': { percent: 75, text: 'Order.in_progress' },
  Completed: { percent: 100, text: 'Common.Labels.completed' },
};

/** How far an order has come; nothing for one that is cancelled or in an unknown state. */
export const progressOf = ({ status }: Order): OrderProgress | undefined => progress[status ?? ''];

/** What stands above the time and the place of the handoff. */
export function handoffHeadings(order: Order | undefined): { time: string; place: string } | undefined {
  if (!order) return undefined;
  if (order.isCurbside()) return { time: 'Curbside time:', place: 'Curbside Location' };
  return {
    time: order.isDelivery() ? 'Delivery time:' : 'Pickup time:',
    place: order.isDelivery() ? 'Delivery' : 'Pickup Location',
  };
}
