/**
 * Builds the brand's page links from one base, so a change of host is made once; the mailboxes are
 * written out in full. The base has no slash at its end, because each path brings its own.
 */
const site = 'https://www.vellani.example';

/** The brand's pages and mailboxes outside the app. */
export const linkSettings = {
  links: {
    site,
    faq: `${site}/faq`,
    feedback: `${site}/feedback`,
    loyaltyTerms: `${site}/orbello/orbello-terms-and-conditions`,
    privacy: `${site}/privacy`,
    dataRemoval: `${site}/privacy/data-removal`,
    accessibility: `${site}/accessibility`,
    termsOfUse: `${site}/terms-of-use`,
    tiktok: `${site}/tiktok`,
    facebook: `${site}/facebook`,
    instagram: `${site}/instagram`,
    twitter: `${site}/twitter`,
    youtube: `${site}/youtube`,
    guestRelations: 'mailto:guestrelations@vellani.example',
    accountDeletion: 'mailto:privacy@loyalty.example?subject=Account%20deletion',
  },
};
