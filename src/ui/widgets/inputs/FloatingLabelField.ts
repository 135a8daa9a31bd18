/** The text field with a floating label, for screens that build their markup by hand. */
import { createElement } from 'react';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '../../BaseProviders';
import { classNames } from '../../util/classNames';
import { FloatingLabelInput, type FloatingLabelInputProps } from './FloatingLabelInput';

/**
 * Mounts a `FloatingLabelInput` in an element of its own below `parent` and passes calls on to it.
 * The ref supplies the component that the getters, `setValue` and `highlight` work on. Without a
 * parent nothing is mounted: reads then give null or an empty string, and writes do nothing.
 */
export interface FloatingLabelFieldOptions extends Omit<FloatingLabelInputProps, 'className'> {
  classes?: string[];
}

export class FloatingLabelField {
  /** Read by the form that validates its fields. */
  required: boolean;
  private element?: HTMLElement;
  private component: FloatingLabelInput | null = null;

  constructor({ classes, ...props }: FloatingLabelFieldOptions, parent?: Element | null) {
    this.required = !!props.required;
    if (!parent) return;
    this.element = document.createElement('div');
    this.element.className = 'floating-input-parent';
    if (props.slug) this.element.dataset.slug = props.slug;
    parent.append(this.element);
    // React passes null when the component unmounts, so after `dispose` the members behave as they
    // do without a parent.
    const ref = (component: FloatingLabelInput | null) => {
      this.component = component;
    };
    const className = classes && classNames(...classes);
    mount(
      this.element,
      createElement(BaseProviders, null, createElement(FloatingLabelInput, { ...props, className, ref })),
    );
  }

  get field() {
    return this.component?.field ?? null;
  }

  getWidget = () => this.component?.widget ?? null;
  getValue = () => this.component?.value ?? '';

  setValue = (text: string) => {
    if (this.component) this.component.value = text;
  };

  highlight = (skipFocus = false) => this.component?.highlight(skipFocus);

  dispose = () => {
    // Only the mounted content goes; the element itself stays in its parent.
    if (this.element) unmount(this.element);
  };
}
