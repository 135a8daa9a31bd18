/** Will find a term in the text of the page. */
export interface OnPageSearchProps {
  searchTerm: string;
  /** What is searched. */
  pageRootRef: HTMLElement | null;
}

export const OnPageSearch = (_: OnPageSearchProps) => null;
