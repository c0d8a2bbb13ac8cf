/** The signed-in guest's pages in the drawer. */
export const guestLinks = [
  { text: 'Account.account_details', label: 'Account Details', path: '/account/settings' },
  {
    text: 'Common.Labels.nav_drawer.manage_payment_methods',
    label: 'Manage Payment Methods',
    path: '/account/payments',
  },
  { text: 'Account.rewards_and_offers', label: 'Rewards and Offers', path: '/rewards' },
  { text: 'Common.Labels.recent_orders', label: 'Recent Orders', path: '/order/recents' },
  { text: 'Common.Labels.favorite_orders', label: 'Favorite Orders', path: '/order/favorites' },
  { text: 'Account.rewards_history', label: 'Rewards History', path: '/rewards/history' },
  { text: 'Account.glimmets.history', label: 'Glimmets History', path: '/account/glimmets-history' },
];
