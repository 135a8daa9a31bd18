/** The widgets' style sheets as text. They are inserted into the editor's frame, which is a separate document. */
import createPost from './createPost/createPost.css?inline';
import heroImage from './heroImage/heroImage.css?inline';
import navigation from './navigation/navigation.css?inline';
import newsWidgets from './newsSource/newsWidgets.css?inline';
import placeholders from './placeholders.css?inline';
import portfolio from './portfolio/portfolio.css?inline';
import quickLinks from './quickLinks/quickLinks.css?inline';
import section from './section/section.css?inline';
import staticContent from './staticContent/staticContent.css?inline';
import frames from './widgets.css?inline';

export const widgetEditorStyles = [
  frames,
  createPost,
  heroImage,
  navigation,
  newsWidgets,
  placeholders,
  portfolio,
  quickLinks,
  section,
  staticContent,
];
