/**
 * The text field of the sign-in pages: its label moves above the text as soon as there is one. Older screens control
 * it through its members, which update it synchronously.
 */
import { Component, createRef, type InputHTMLAttributes } from 'react';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { Icon } from '../../icons/Icon';
import { IconChar, type IconName } from '../../icons/IconChar';
import { classNames } from '../../util/classNames';
import { createSlug, trim } from '../../util/text/strings';
import { highlight } from '../../util/ui/feedback';
import { Description, Group, Label, Wrapper } from './floatingLabelStyles';

/**
 * Renders a text input whose text, disabled state and revealed state live in instance fields
 * instead of React state, so that setters and getters can be used from outside React. A change
 * writes the instance field first and then calls `forceUpdate`, from which the classes and the
 * label follow. The input is uncontrolled: typing reaches `text` through `onChange`, while the
 * `value` setter writes to the DOM itself. Changed props go through the same setters in
 * `componentDidUpdate`.
 */
export interface FloatingLabelInputProps {
  value?: string;
  type?: string;
  placeholder?: string;
  label?: string;
  description?: string;
  icon?: IconName | (string & {});
  slug?: string;
  className?: string;
  name?: string;
  required?: boolean;
  disabled?: boolean;
  hidden?: boolean;
  /** Turns off automatic correction and capitalisation. */
  preventCorrections?: boolean;
  /** Adds a button that shows the password. */
  revealable?: boolean;
  /** Further attributes of the input; they override the field's own. */
  fieldParams?: InputHTMLAttributes<HTMLInputElement>;
}

const noCorrections = { autoComplete: 'off', autoCorrect: 'off', autoCapitalize: 'off', spellCheck: false };

export class FloatingLabelInput extends Component<FloatingLabelInputProps> {
  /**
   * The props are only the starting point here; the base constructor has already set them when the
   * initialisers run.
   */
  private text = this.props.value ?? '';
  private isDisabled = !!this.props.disabled;
  private isRevealed = false;
  private readonly input = createRef<HTMLInputElement>();
  private readonly group = createRef<HTMLDivElement>();

  get value(): string {
    return this.text;
  }
  set value(text: string | null | undefined) {
    this.text = text ?? '';
    // `defaultValue` no longer changes what an edited input shows, so the element has to be
    // written directly. Before mounting there is no element, and the first render picks up `text`.
    if (this.field) this.field.value = this.text;
    this.forceUpdate();
  }

  set disabled(disabled: boolean) {
    this.isDisabled = disabled;
    this.forceUpdate();
  }

  get field() {
    return this.input.current;
  }

  get widget() {
    return this.group.current;
  }

  /** Highlights the field, and focuses it unless `skipFocus` is set. */
  highlight(skipFocus = false) {
    // This is the imported function, not a call of the method itself.
    highlight(this.widget);
    if (!skipFocus) Accessibility.attemptFocus(this.field);
  }

  override componentDidUpdate(former: FloatingLabelInputProps) {
    const { value, disabled } = this.props;
    // Comparing with the former prop protects typed text: if the prop stays "a" while the user
    // types "ab", a render by the parent keeps "ab". The setter's own `forceUpdate` leads back
    // here with equal props, which ends the cycle.
    if (value !== former.value) this.value = value;
    if (disabled !== former.disabled) this.disabled = !!disabled;
  }

  private get isRevealable() {
    return !!this.props.revealable && this.props.type === 'password';
  }

  private readonly onChange: InputHTMLAttributes<HTMLInputElement>['onChange'] = event => {
    this.text = event.target.value;
    this.forceUpdate();
    // The field's handler comes after `fieldParams` in the input's attributes and replaces the one
    // given there, so that one has to be called by hand.
    this.props.fieldParams?.onChange?.(event);
  };

  private readonly reveal = () => {
    this.isRevealed = !this.isRevealed;
    this.forceUpdate();
  };

  private getGroupClass(): string {
    const { icon, slug, className } = this.props;
    // The styles depend on these names: "empty" hides the label, "with-icon" and
    // "with-reveal-icon" make room at the sides.
    return classNames(
      'input-group floating-label',
      !this.text && 'empty',
      this.isDisabled && 'disabled',
      icon && 'with-icon custom-icon',
      slug && createSlug(slug),
      className,
      this.isRevealable && classNames('with-reveal-icon', !this.isRevealed && 'reveal-icon-hidden'),
    );
  }

  private renderInput() {
    const {
      type = 'text',
      placeholder = '',
      label,
      name,
      required,
      preventCorrections,
      fieldParams,
    } = this.props;
    // Later attributes win. `fieldParams` can override the type or the labels, but not `ref`,
    // `defaultValue` or `onChange`, which keep `text` in step with the input. The disabled,
    // required and name attributes are only spread when set, so otherwise those in `fieldParams`
    // remain.
    return (
      <input
        type={this.isRevealed ? 'text' : type}
        placeholder={placeholder}
        aria-label={placeholder || label || ''}
        {...(preventCorrections && noCorrections)}
        {...fieldParams}
        {...(this.isDisabled && { disabled: true, 'aria-disabled': true })}
        {...(required && { required, 'aria-required': true })}
        {...(name && { name })}
        ref={this.input}
        defaultValue={this.text}
        onChange={this.onChange}
      />
    );
  }

  override render() {
    const { slug, hidden, icon, label, description } = this.props;
    return (
      <Wrapper className={classNames('floating-wrapper', slug, hidden && 'hidden')}>
        <Group ref={this.group} className={this.getGroupClass()}>
          {icon && <Icon name={icon as IconName} className="floating-icon" />}
          {label && <Label aria-hidden={!this.text}>{label}</Label>}
          {this.renderInput()}
          {/* After the field, so that the Tab key reaches the field first. */}
          {this.isRevealable && (
            <button
              type="button"
              className="reveal-icon we-icon"
              aria-label={we.i18n.get('inputs.reveal-password')}
              aria-pressed={this.isRevealed}
              disabled={this.isDisabled}
              onClick={this.reveal}
            >
              {this.isRevealed ? IconChar.notVisible : IconChar.view}
            </button>
          )}
        </Group>
        {trim(description) && <Description className="floating-description">{description}</Description>}
      </Wrapper>
    );
  }
}
