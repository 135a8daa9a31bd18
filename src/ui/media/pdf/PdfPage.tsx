/**
 * One page of a PDF document, with its text for screen readers. It is only drawn while it is near the screen, as long
 * documents use a lot of memory.
 */
import { memo, useEffect, useRef, useState } from 'react';
import type { PdfDocument } from './openDocument';
import { DocumentWrapper, PageText, PageWrapper } from './parts';

interface PdfPageProps {
  pdf: PdfDocument;
  pageNumber: number;
  width: number;
}

export const PdfPage = memo(({ pdf, pageNumber, width }: PdfPageProps) => {
  const wrapper = useRef<HTMLDivElement>(null);
  const [isNear, setNear] = useState(false);
  const [ratio, setRatio] = useState(pdf.ratio);
  const [text, setText] = useState('');

  useEffect(() => {
    let isShown = true;
    pdf.readText(pageNumber).then(
      answer => isShown && setText(answer),
      () => undefined,
    );
    return () => {
      isShown = false;
    };
  }, [pdf, pageNumber]);

  useEffect(() => {
    if (!wrapper.current) return;
    const observer = new IntersectionObserver(entries => setNear(!!entries.at(-1)?.isIntersecting), {
      root: wrapper.current.closest(String(DocumentWrapper)),
      rootMargin: '100% 0px',
    });
    observer.observe(wrapper.current);
    return () => observer.disconnect();
  }, []);

  useEffect(() => {
    if (!isNear) return wrapper.current?.replaceChildren();
    const drawing = new AbortController();
    pdf.renderPage(pageNumber, width * devicePixelRatio, drawing.signal).then(
      canvas => {
        if (drawing.signal.aborted) return;
        // Until now, the canvas of the previous size was shown.
        wrapper.current?.replaceChildren(canvas);
        setRatio(canvas.width / canvas.height);
      },
      () => undefined,
    );
    return () => drawing.abort();
  }, [pdf, pageNumber, width, isNear]);

  return (
    <>
      <PageText>{text}</PageText>
      <PageWrapper ref={wrapper} style={{ width, aspectRatio: ratio }} />
    </>
  );
});
