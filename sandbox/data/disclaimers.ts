/** The notices below a product; `code` stands in the text where the picture goes. */
export const disclaimers = (imagepath: string) => ({
  imagepath,
  disclaimers: [
    {
      code: null,
      name: 'Calories',
      disclaimer: '2,000 calories a day is used for general Nutrition advice, but calorie needs vary.',
      images: [],
    },
    {
      code: '@nuts',
      name: 'Allergens',
      disclaimer:
        '@nuts Our kitchens handle nuts, milk, eggs, wheat, soy, sesame and shellfish.\nAsk us for the Allergen guide before you order.',
      images: [
        {
          groupname: 'desktop-disclaimer',
          description: 'Peanut',
          isdefault: true,
          filename: 'peanuts.svg',
          url: `${imagepath}peanuts.svg`,
        },
      ],
    },
  ],
});
