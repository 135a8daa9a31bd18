/**
 * An on/off control that keeps its own state. Older screens mount it into their markup and control it through its
 * methods, which update it synchronously.
 */
import { Component, createRef, type KeyboardEvent } from 'react';
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { classNames } from '../../util/classNames';

export interface SwitchProps {
  /** Only true counts as on. */
  status?: boolean;
  disabled?: boolean;
  label?: string;
  onToggle?: (status: boolean) => void;
  /** On touch devices, highlights the switch while it is pressed. */
  touchActiveState?: boolean;
  /** Also updates when `status` changes later, so that the owner controls the switch. */
  updateViaProps?: boolean;
}

export class Switch extends Component<SwitchProps> {
  private status = this.props.status === true;
  private disabled = this.props.disabled === true;
  private readonly isClickable = !!this.props.touchActiveState && App.isTouchDevice;
  private readonly element = createRef<HTMLDivElement>();

  override componentDidUpdate() {
    const status = this.props.status === true;
    if (this.props.updateViaProps !== true || status === this.status) return;
    this.status = status;
    this.forceUpdate();
  }

  toggle = (value = !this.status, silent = false) => {
    if (this.disabled) return;
    this.status = value;
    this.forceUpdate();
    if (!silent) this.props.onToggle?.(value);
  };

  disable(disabled = true) {
    this.disabled = disabled;
    this.forceUpdate();
  }

  getStatus() {
    return this.status;
  }

  getWidget() {
    return this.element.current;
  }

  private readonly onKeyDown = (event: KeyboardEvent) => {
    if (!Accessibility.isTriggerEvent(event.nativeEvent)) return;
    event.preventDefault();
    this.toggle();
  };

  override render() {
    const className = classNames(
      'switch',
      this.status ? 'on' : 'off',
      this.disabled && 'disabled',
      this.isClickable && 'clickable',
    );
    return (
      <div
        ref={this.element}
        className={className}
        role="switch"
        aria-label={this.props.label}
        aria-checked={this.status}
        aria-readonly={this.disabled}
        tabIndex={0}
        onClick={() => this.toggle()}
        onKeyDown={this.onKeyDown}
      >
        <div className="handle" />
      </div>
    );
  }
}
