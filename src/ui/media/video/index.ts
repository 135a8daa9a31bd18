export { PostVideo, type PostVideoProps, PostVideoStyling } from './PostVideo';
export { StyledVideoPlaceholder, VideoView, type VideoViewProps } from './VideoView';
