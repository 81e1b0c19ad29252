/** What is written in an editor. Toolbar, plugins and rules depend on it. */
export const ContentMode = {
  RichText: 'rich_text',
  PicturePost: 'picture_post',
  Comment: 'comment',
  UpdatePost: 'update_post',
  ArticlePost: 'article_post',
  TutorialPage: 'tutorial_page',
  LegalDocument: 'legal_document',
  NewsExport: 'news_export',
  StaticPage: 'static_page',
  JourneyPost: 'journey_post',
} as const;

export type ContentMode = (typeof ContentMode)[keyof typeof ContentMode];

/** Whether what is written is of one of these kinds. */
export const hasMode =
  (...modes: ContentMode[]) =>
  (options?: { contentMode?: ContentMode }): boolean =>
    modes.some((mode) => mode === options?.contentMode);

/** What channels of news hold. */
export const isNewsPost = hasMode(ContentMode.ArticlePost, ContentMode.UpdatePost, ContentMode.PicturePost);
