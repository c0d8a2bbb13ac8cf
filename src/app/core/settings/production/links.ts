const site = 'https://www.vellani.example';

/** The brand's pages and mailboxes outside the app. */
export const linkSettings = {
  links: {
    /** Its pages in the social networks are reached through the site, as `/tiktok`. */
    site,
    faq: `${site}/faq`,
    feedback: `${site}/feedback`,
    loyaltyTerms: `${site}/orbello/orbello-terms-and-conditions`,
    privacy: `${site}/privacy`,
    dataRemoval: `${site}/privacy/data-removal`,
    accessibility: `${site}/accessibility`,
    termsOfUse: `${site}/terms-of-use`,
    guestRelations: 'mailto:guestrelations@vellani.example',
    accountDeletion: 'mailto:privacy@loyalty.example?subject=Account%20deletion',
  },
};
