/** What the editor form edits. Determines the form's fields, and the toolbar and behaviour of its rich-text field. */
export const EditorContentType = {
  RichText: 'rich_text',
  ArticlePost: 'article_post',
  PicturePost: 'picture_post',
  StaticPage: 'static_page',
  UpdatePost: 'update_post',
  NewsExport: 'news_export',
  Comment: 'comment',
  TutorialPage: 'tutorial_page',
  LegalDocument: 'legal_document',
  /** Used only by the rich-text field; the form treats it as `RichText`. */
  JourneyPost: 'journey_post',
} as const;
export type EditorContentType = (typeof EditorContentType)[keyof typeof EditorContentType];
