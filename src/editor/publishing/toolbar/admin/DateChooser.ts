/** A switch with a calendar and a time field, for the start or the end of a post's publication. */
import { domUtil } from '~/foundation/app/domUtil';
import { safeUnmount } from '~/foundation/state/dom/mount';
import { createTextEl } from '~/ui/util/elements';
import { formatDate } from '~/ui/util/text/dates';
import { Calendar } from '~/ui/widgets/inputs/Calendar';
import type { BoxContext } from '../BoxContext';
import { appendBlock, appendSwitch, createAction, setVisible } from '../elements';
import type { SchedulingState } from '../ToolbarState';

type Side = 'publish' | 'unpublish';

interface DateChooserOptions {
  side: Side;
  title: string;
  row: HTMLElement;
  state: SchedulingState;
  /** The chooser for the end date, which must stay after this one's date. */
  following?: DateChooser;
  onChange(): void;
}

const MINUTE = 60_000;

/**
 * Compares the days in local time and ignores the time of day.
 */
const isSameDay = (one: Date, other: Date) => one.toDateString() === other.toDateString();
const pad = (value: number) => String(value).padStart(2, '0');
const formatTime = (date: Date) => `${pad(date.getHours())}:${pad(date.getMinutes())}`;

/**
 * Works on a copy, so the given day keeps its time. Values out of range roll over as in
 * `setHours`, so 25:00 becomes 01:00 on the next day, and NaN gives an invalid date.
 */
function atTime(day: Date, hours: number, minutes: number): Date {
  const date = new Date(day);
  date.setHours(hours, minutes, 0, 0);
  return date;
}

function getLabel(side: Side, isOn: boolean, planned: string): string {
  if (side === 'publish') {
    if (!isOn) return we.i18n.get('editor.toolbar.scheduling.publish.title');
    return planned
      ? we.i18n.get('editor.toolbar.scheduling.publish.title.active.planned', planned)
      : we.i18n.get('editor.toolbar.scheduling.publish.title.active');
  }
  if (!isOn) return we.i18n.get('editor.toolbar.scheduling.unpublish.title');
  return planned
    ? we.i18n.get('editor.toolbar.scheduling.unpublish.title.active.planned', planned)
    : we.i18n.get('editor.toolbar.scheduling.unpublish.title.active');
}

export class DateChooser {
  /** Earlier times on this day cannot be selected. */
  private readonly reference: Date;
  /** The last valid selection, to which an invalid time is reset. */
  private date: Date;
  private readonly calendar: Calendar;
  private readonly timeInput: HTMLInputElement;

  constructor(
    context: BoxContext,
    private readonly options: DateChooserOptions,
  ) {
    const { side, state, row } = options;
    const value = state[side];
    // Without a stored value, the start defaults to now and the end to a minute later, for example
    // 10:00 and 10:01, so that the default end is after the default start.
    this.reference = new Date(value ?? Date.now() + (side === 'unpublish' ? MINUTE : 0));
    this.date = this.reference;
    state[`${side}Enabled`] = !!value;

    const panel = domUtil.createEl('div', `additional invisible plan-${side}`);
    // The switch and its link are added to the row before the panel, which therefore opens below
    // them in the document order.
    this.renderSwitch(context, panel);
    row.append(panel);
    this.calendar = new Calendar({
      date: this.date,
      parent: panel,
      useMinDate: true,
      onSelect: this.onDayChosen,
    });
    context.signal.addEventListener('abort', () => safeUnmount(this.calendar.element));
    this.timeInput = this.renderTimeInput(panel);
    state[`${side}Cal`] = this.calendar;
    state[`${side}TimeInput`] = this.timeInput;
  }

  private renderSwitch(context: BoxContext, panel: HTMLElement) {
    const { side, state, row, title, onChange } = this.options;
    // Formatted once, so the label keeps naming the stored date even after another one has been
    // chosen.
    const planned = formatDate(state[side]);
    let changeLink: HTMLElement | undefined;
    const label = appendSwitch(context, row, {
      title: getLabel(side, !!planned, planned),
      description: `${title}: ${getLabel(side, true, '')}`,
      status: !!planned,
      onToggle: isOn => {
        label.textContent = getLabel(side, isOn, planned);
        // With a stored date, the switch first shows and hides only the link. Once the link has
        // been used, or if there never was one, it shows and hides the panel.
        if (changeLink) changeLink.hidden = !isOn;
        else setVisible(panel, isOn);
        state[`${side}Enabled`] = isOn;
        // Switching for the first time fills in the default date, and an existing date is kept.
        // The date also stays when the switch is turned off, so readers must check the `Enabled`
        // flag.
        state[side] ??= this.reference.toString();
        onChange();
      },
    });
    if (!planned) return;
    changeLink = createAction(
      we.i18n.get('editor.toolbar.scheduling.change'),
      () => {
        changeLink?.remove();
        // Clearing the variable makes later toggles act on the panel instead of the removed link.
        changeLink = undefined;
        setVisible(panel, true);
        // The clicked link is gone, so the keyboard focus moves to the first control in the panel.
        panel.querySelector<HTMLElement>('[tabindex="0"], input')?.focus();
      },
      'change',
    );
    row.append(changeLink);
  }

  private renderTimeInput(panel: HTMLElement): HTMLInputElement {
    const id = `editor-toolbar-${this.options.side}-time`;
    const block = appendBlock(panel, `${this.options.side}-time input-group`);
    const attributes = { id, type: 'time', placeholder: '11', value: formatTime(this.reference) };
    const input = domUtil.createEl('input', 'light', null, attributes, block);
    block.append(createTextEl('label', '', we.i18n.get('editor.toolbar.scheduling.time'), { for: id }));
    input.addEventListener('blur', this.onTimeEntered);
    return input;
  }

  private onDayChosen = (day: Date) => {
    const { following, onChange } = this.options;
    // A new day keeps the time chosen before: with 14:30 selected, a click on 5 June gives 5 June,
    // 14:30.
    this.choose(this.notBeforeReference(atTime(day, this.date.getHours(), this.date.getMinutes())));
    following?.calendar.updateMinDate(this.date);
    following?.keepAfter(this.date);
    onChange();
  };

  private onTimeEntered = () => {
    const { side, state, following, onChange } = this.options;
    // An empty field counts as midnight. Without a colon the text is split at a dot, so "9.30"
    // works too, and "9" gets zero minutes.
    const text = this.timeInput.value.trim() || '00:00';
    const [hours, minutes = 0] = text.split(text.includes(':') ? ':' : '.').map(Number);
    const typed = atTime(this.date, hours, minutes);
    // Text such as "abc" leads to NaN and an invalid date. It is written to the state so that the
    // reports can detect it, while `date` and the calendar keep the last valid selection.
    if (Number.isNaN(typed.getTime())) state[side] = typed.toString();
    else {
      this.choose(this.notBeforeReference(typed));
      following?.keepAfter(this.date);
    }
    // A new end time does not call `onChange`, unlike a new end day.
    if (side === 'publish') onChange();
  };

  /**
   * With a reference of 10 May, 14:30, a choice of 10 May, 09:00 becomes 14:30. Other days are
   * returned unchanged.
   */
  private notBeforeReference(date: Date): Date {
    const { reference } = this;
    const isTooEarly = isSameDay(date, reference) && date < reference;
    return isTooEarly ? atTime(date, reference.getHours(), reference.getMinutes()) : date;
  }

  /**
   * Moves this date only if it is on the same day as the start and not after it: with a start at
   * 15:00, an end at 14:00 becomes 15:01. A start at 23:59 pushes the end to midnight of the next
   * day.
   */
  private keepAfter(start: Date) {
    if (isSameDay(this.date, start) && this.date <= start) this.choose(new Date(start.getTime() + MINUTE));
  }

  /**
   * Keeps the selection, the shared state, the time field and the calendar in step. It does not
   * call `onChange`, which is left to the event handlers.
   */
  private choose(date: Date) {
    this.date = date;
    this.options.state[this.options.side] = date.toString();
    this.timeInput.value = formatTime(date);
    this.calendar.showDate(date);
  }
}
