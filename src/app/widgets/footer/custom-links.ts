const site = 'https://www.vellani.example';

/** The brand's pages outside the app. Those in the social networks are reached through the site, as `/tiktok`. */
export const customLinks = {
  site,
  feedback: `${site}/feedback`,
  loyaltyTerms: `${site}/orbello/orbello-terms-and-conditions`,
  privacy: `${site}/privacy`,
  dataRemoval: `${site}/privacy/data-removal`,
  accessibility: `${site}/accessibility`,
  termsOfUse: `${site}/terms-of-use`,
};
