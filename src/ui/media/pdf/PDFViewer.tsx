/** Shows a PDF document full screen. */
import { type MouseEvent, memo, type UIEvent, useCallback, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { unmount } from '~/foundation/state/dom/mount';
import { CloseIcon, ZoomInIcon, ZoomOutIcon } from '../../icons/InlineIcons/viewers';
import { useModalFocus } from '../../widgets/dialog/useModal';
import type { PdfDocument } from './openDocument';
import { PdfPage } from './PdfPage';
import {
  BottomBar,
  ControlButtonWrapper,
  Document,
  DocumentNameLabel,
  DocumentWrapper,
  ErrorWrapper,
  LoadingWrapper,
  PageSeparator,
  TopBar,
  Wrapper,
  ZoomButtons,
} from './parts';

/**
 * The exported component renders the viewer through a portal into one element, while its React
 * root sits in another, and closing unmounts that root. Opening the file moves a single state from
 * loading to either failure or the document, which decides what the scroll area shows. Scale and
 * page count are kept beside it: the scale multiplies the width passed to the pages, and scrolling
 * raises the count. Closing by button, overlay click, navigation or the modal focus hook takes the
 * same path, whose cleanup aborts the opening.
 */
interface PDFViewerProps {
  /** The element in which the viewer is rendered. Without it, nothing is shown. */
  domContainer?: Element | null;
  /** The element that the viewer is mounted in. It is unmounted there on closing. */
  domNode: Element;
  file: string;
  documentName: string;
  closeOnOverlayClick?: boolean;
  /** A page's width in pixels before zooming. */
  width: number;
  onLoadSuccess?: () => void;
  onError?: (error: unknown) => void;
}

const ZOOM_STEP = 0.2;
const MIN_SCALE = 0.2;
const MAX_SCALE = 2;
/** A tiny file can have hundreds of thousands of pages. Further ones are added when the reader comes near them. */
const PAGES_AT_ONCE = 2000;
/**
 * Tested against the scale a button would lead to, not the current one: from about 2, the next
 * step of about 2.2 is refused.
 */
const isInRange = (scale: number) => scale >= MIN_SCALE && scale <= MAX_SCALE;

/**
 * A click that bubbles up to the wrapper can close the viewer, so the document and the zoom
 * buttons hold theirs back.
 */
const stopPropagation = (event: MouseEvent) => event.stopPropagation();

type LoadingState = 'loading' | 'failed' | PdfDocument;

function usePdf({ file, onLoadSuccess, onError }: PDFViewerProps) {
  const [pdf, setPdf] = useState<LoadingState>('loading');
  // Keeps the callbacks of the first render. The effect can then depend on the file alone, and a
  // parent that passes new functions at each render does not reload the document.
  const callbacks = useRef({ onLoadSuccess, onError });
  useEffect(() => {
    const closing = new AbortController();
    const isOpen = () => !closing.signal.aborted;
    import('./openDocument')
      .then(({ openDocument }) => openDocument(file, closing.signal))
      .then(
        loaded => {
          if (!isOpen()) return;
          setPdf(loaded);
          callbacks.current.onLoadSuccess?.();
        },
        error => {
          // Aborting destroys the loading task, which can reject the pending promise. Without this
          // check, closing early would be reported as a failure.
          if (!isOpen()) return;
          setPdf('failed');
          callbacks.current.onError?.(error);
        },
      );
    return () => closing.abort();
  }, [file]);
  return pdf;
}

/** The viewer belongs to the current page. It has to close before the next page reads the scroll position. */
function useCloseOnNavigation(close: () => void) {
  useEffect(() => {
    // The manager may be absent, in which case only the browser's history event closes the viewer.
    const unsubscribe = globalThis.NavigationMgr?.on('onNavigate', close);
    window.addEventListener('popstate', close);
    return () => {
      unsubscribe?.();
      window.removeEventListener('popstate', close);
    };
  }, [close]);
}

function Viewer(props: PDFViewerProps) {
  const { domNode, documentName, closeOnOverlayClick, width } = props;
  const [scale, setScale] = useState(1);
  const [pageCount, setPageCount] = useState(PAGES_AT_ONCE);
  const pdf = usePdf(props);
  const overlay = useRef<HTMLDivElement>(null);
  // Must keep its identity between renders, since the navigation effect subscribes anew whenever
  // it changes.
  const close = useCallback(() => void unmount(domNode), [domNode]);
  useModalFocus(overlay, close);
  useCloseOnNavigation(close);

  const zoomIn = scale + ZOOM_STEP;
  const zoomOut = scale - ZOOM_STEP;
  // The button is marked as disabled only for assistive technology, so it keeps the focus at the
  // limit but still receives clicks; the handler has to check the range itself.
  const renderZoomButton = (Sign: typeof ZoomInIcon, label: string, target: number) => (
    <ControlButtonWrapper
      as="button"
      type="button"
      aria-label={label}
      aria-disabled={!isInRange(target)}
      onClick={() => isInRange(target) && setScale(target)}
    >
      <Sign fill={isInRange(target) ? 'white' : 'grey'} />
    </ControlButtonWrapper>
  );

  const addPages = ({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent) => {
    const hasMore = typeof pdf === 'object' && pdf.numPages > pageCount;
    // With a visible height of 800, pages are added once less than 2400 pixels remain below the
    // scroll position, the visible part included. The count may exceed the document's: for 4500
    // pages it goes 2000, 4000, 6000, and rendering caps it.
    if (hasMore && scrollHeight - scrollTop < 3 * clientHeight) setPageCount(pageCount + PAGES_AT_ONCE);
  };

  const renderDocument = () => {
    if (pdf === 'loading') return <LoadingWrapper role="status">{we.i18n.get('pdf.loading')}</LoadingWrapper>;
    if (pdf === 'failed') return <ErrorWrapper role="alert">{we.i18n.get('pdf.failure')}</ErrorWrapper>;
    return (
      <Document onClick={stopPropagation}>
        {Array.from({ length: Math.min(pdf.numPages, pageCount) }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place in the document.
          <div key={index}>
            <PdfPage pdf={pdf} pageNumber={index + 1} width={width * scale} />
            <PageSeparator />
          </div>
        ))}
      </Document>
    );
  };

  return (
    <Wrapper
      ref={overlay}
      role="dialog"
      aria-modal
      aria-label={documentName}
      tabIndex={-1}
      onClick={closeOnOverlayClick ? close : undefined}
    >
      <TopBar>
        <ZoomButtons onClick={stopPropagation}>
          {renderZoomButton(ZoomInIcon, we.i18n.get('icons.zoom-in'), zoomIn)}
          {renderZoomButton(ZoomOutIcon, we.i18n.get('icons.zoom-out'), zoomOut)}
        </ZoomButtons>
        <ControlButtonWrapper
          as="button"
          type="button"
          aria-label={we.i18n.get('icons.close')}
          onClick={close}
        >
          <CloseIcon />
        </ControlButtonWrapper>
      </TopBar>
      <DocumentWrapper tabIndex={0} onScroll={addPages}>
        {renderDocument()}
      </DocumentWrapper>
      <BottomBar>
        <DocumentNameLabel>{documentName}</DocumentNameLabel>
      </BottomBar>
    </Wrapper>
  );
}

export const PDFViewer = memo(
  (props: PDFViewerProps) => props.domContainer && createPortal(<Viewer {...props} />, props.domContainer),
);
