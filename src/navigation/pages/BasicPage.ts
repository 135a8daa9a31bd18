/** Minimal base class of pages: id and title. Subclasses build and show themselves. */
interface BasicPageOptions {
  id: string;
  title: string;
}

export class BasicPage {
  id: string;
  title: string;
  widget?: HTMLElement | null;
  header?: HTMLElement | null;

  constructor({ id, title }: BasicPageOptions) {
    this.id = id;
    this.title = title;
  }
}
