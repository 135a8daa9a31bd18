/** What the editor form edits. It decides the form's fields, and the toolbar and behaviour of its rich text. */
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
  /** Known to the rich-text field only; the form treats it as `RichText`. */
  JourneyPost: 'journey_post',
} as const;
export type EditorContentType = (typeof EditorContentType)[keyof typeof EditorContentType];
