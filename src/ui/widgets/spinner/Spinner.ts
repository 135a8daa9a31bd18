/** The app's spinner, for any element: a rotating ring of bars in the text's colour. */
import { joinMarkup, markup, setMarkup } from '~/foundation/app/markup';
export interface SpinnerOptions {
  parent: Element;
  cssClass?: string;
}

export interface SpinOptions {
  color?: string;
  /** Number and size of the bars; `radius` is that of the empty space in the middle. */
  lines?: number;
  length?: number;
  width?: number;
  radius?: number;
  /** If false, the animation does not use the style sheet, for places that it does not reach. */
  useCssAnimations?: boolean;
  hwaccel?: boolean;
}

const styles = `
.spinner{display:flex;justify-content:center;align-items:center;line-height:0}
.spinner svg{animation:spinner-turn 1s steps(var(--spinner-lines)) infinite}
.spinner.fluid,.spinner.fluid svg{width:100%;height:100%}
button>.spinner,a>.spinner{display:inline-flex;vertical-align:middle;margin-inline-end:8px}
button>.spinner.alone,a>.spinner.alone{margin:0}
.start-spinner{position:fixed;inset:0;z-index:1;color:#5f6c7d;pointer-events:none}
@keyframes spinner-turn{to{transform:rotate(360deg)}}
@keyframes spinner-pulse{50%{opacity:.4}}
@media (prefers-reduced-motion:reduce){.spinner svg{animation:spinner-pulse 2s ease-in-out infinite!important}}`;

let styleElement: HTMLStyleElement | undefined;

function getStyleElement(): HTMLStyleElement {
  if (styleElement?.isConnected) return styleElement;
  styleElement = document.createElement('style');
  styleElement.textContent = styles;
  document.head.append(styleElement);
  return styleElement;
}

function renderContent(options: SpinOptions): SVGSVGElement {
  const { lines = 12, length = 5, width = 2, radius = 6 } = options;
  const edge = radius + length + width / 2;
  const template = document.createElement('template');
  const bars = Array.from({ length: Number(lines) }, (_, at) => {
    const opacity = Math.max(0.15, (at + 1) / lines).toFixed(2);
    return markup`<path d="M0 ${-radius}v${-length}" transform="rotate(${(at * 360) / lines})" opacity="${opacity}"/>`;
  });
  setMarkup(
    template,
    joinMarkup([
      markup`<svg viewBox="${-edge} ${-edge} ${2 * edge} ${2 * edge}" width="${2 * edge}" height="${2 * edge}" fill="none" stroke="currentColor" stroke-width="${width}" stroke-linecap="round" aria-hidden="true">`,
      ...bars,
      markup`</svg>`,
    ]),
  );
  const drawing = template.content.firstElementChild as SVGSVGElement;
  drawing.style.setProperty('--spinner-lines', String(lines));
  if (options.color) drawing.style.color = options.color;
  if (options.hwaccel) drawing.style.willChange = 'transform';
  if (options.useCssAnimations === false) {
    drawing.style.animation = 'none';
    drawing.animate?.(
      { transform: ['rotate(0)', 'rotate(360deg)'] },
      {
        duration: 1000,
        iterations: Number.POSITIVE_INFINITY,
        easing: `steps(${lines})`,
      },
    );
  }
  return drawing;
}

export class Spinner {
  /** Callers may move this element or remove it from the page. */
  readonly wrapper = document.createElement('div');
  private readonly drawing: SVGSVGElement;

  constructor({ parent, cssClass }: SpinnerOptions, spinOptions: SpinOptions = {}) {
    getStyleElement();
    this.wrapper.className = cssClass ? `spinner ${cssClass}` : 'spinner';
    this.drawing = renderContent(spinOptions);
    parent.append(this.wrapper);
    this.show();
  }

  show() {
    this.wrapper.append(this.drawing);
  }

  hide() {
    this.drawing.remove();
  }

  showOrAdd(parent: Element) {
    if (this.wrapper.parentElement !== parent) parent.append(this.wrapper);
    this.show();
  }

  /** The animation's rules, for other documents that show a spinner. */
  getStyleEl(): HTMLStyleElement {
    return getStyleElement();
  }
}
