/** Shown by the crop tools in place of an image that could not be loaded. */
export const CropImageError = ({ onRetry }: { onRetry: () => void }) => (
  <div className="crop-error" role="alert">
    <p>{we.i18n.get('CropView.error')}</p>
    <button type="button" className="light" onClick={onRetry}>
      {we.i18n.get('CropView.retry')}
    </button>
  </div>
);
