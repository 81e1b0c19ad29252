/** The English titles of the posts and pages that carry each hashtag. */
export const HASHTAGS: Record<string, { posts: string[]; pages: string[] }> = {
  wind: {
    posts: ['Wind from our own park', 'Fourteen seconds of wind', 'Live from the wind park'],
    pages: [
      'Environment',
      'Energy at our plants',
      'Safety',
      'Commissioning',
      'Ideas wanted',
      'Heat pumps for staff',
    ],
  },
  choir: { posts: ['Choir practice'], pages: [] },
};
